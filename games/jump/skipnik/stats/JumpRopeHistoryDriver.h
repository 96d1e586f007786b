#pragma once

#include "backend/generated/GetRecentJumpRopeSessions.h"
#include "engine/async/Task.h"
#include "engine/motion/EffectSequence.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/ui/widgets/ScrollView.h"
#include "games/jump/skipnik/JumpRopeGameConfig.h"

#include <vector>

namespace JumpRope {

class CloudScreen;
class JumpRopeHistoryEntry;

// Lists the games of the last 30 days, the newest first. Up and down scroll the list.
class JumpRopeHistoryDriver : public Component {
public:
    using GameSession = GetRecentJumpRopeSessions_Recent_Edges_Node_GameSession;

    // Set by the scene
    ConfigRef gameConfig;
    Ref<CloudScreen> cloudScreen;
    Ref<ScrollView> list;
    Ref<SceneObject> contentRoot; // of the rows
    Template<JumpRopeHistoryEntry> historyEntryTemplate;
    Ref<EffectSequence> transitionController; // as the list is shown
    Ref<SceneObject> emptyNote;               // may be missing

    Task<void> LoadHistorySessions();
    Task<void> ShowSessions(std::vector<GameSession> sessions); // one by one
    void BackButtonClicked();

protected:
    void OnStart() override { Forget(LoadHistorySessions()); }
    void OnFrame() override;

private:
    Task<std::vector<GameSession>> FetchSessions();

    bool isLeaving_ = false;
};

void BuildHistoryScene(SceneObject& scene);

} // namespace JumpRope
