#pragma once

#include "engine/scene/SceneObject.h"
#include "foundation/catalogue/ActivityBase.h"
#include "gameframework/ingame/StageEquipment.h"
#include "gameframework/kit/body/CustomLabel.h"
#include "games/party/core/JambooPartyGameSessionController.h"
#include "games/party/core/PartyGameCore.h"
#include "games/party/core/Players.h"
#include "games/party/kit/MinigameRule.h"
#include "games/party/kit/StandingNose.h"

#include <array>
#include <memory>
#include <string>

class PoseFollower;

namespace Bomblin {

PoseFollower& AddPlayerBody(SceneObject& parent, const StageEquipment& stage, int playerIndex);

// What every minigame's scene has: the camera and its picture, the core, both players' bodies, their scores,
// and the screens. A minigame adds its own objects to `scene`, and its rule.
class MinigameStage {
public:
    MinigameStage(SceneObject& ownScene, std::shared_ptr<ActivityBase> activity);

    SceneObject& scene;
    Ref<PartyGameCore> core;
    Ref<JambooPartyGameSessionController> sessionController;
    std::array<Ref<PoseFollower>, playerCount> players; // the hands have triggers, on the layer "Pose"

    // The object that follows a point of a player's body, a hand too. It is inactive while that is not seen.
    // The picture is a mirror's, so the "right" hand is the one at the left of the screen.
    SceneObject& Node(int playerIndex, CustomLabel::Key key) const;

    // On that of the nose, for minigames that go by how large players look.
    StandingNose& AddStandingNose(int playerIndex) const;

    // Its other fields may be set after the call.
    template <class Rule> Rule& AddRule(const std::string& name = "Rule") {
        Rule& rule = scene.Add(name).Add<Rule>();
        Connect(rule);
        return rule;
    }

private:
    void AddCore(std::shared_ptr<ActivityBase> activity);
    void AddPlayer(int playerIndex);
    void AddScreens();
    void Connect(MinigameRule& rule) const;
};

} // namespace Bomblin
