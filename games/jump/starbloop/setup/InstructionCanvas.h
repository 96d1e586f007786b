#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/text/LocalizedString.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/common/AsyncMessageBroker.h"
#include "games/jump/starbloop/LevelState.h"

#include <vector>

namespace FlappyJump {

class Bird;

// What players read before a match: whose lane is whose, what to do, and when it begins.
class InstructionCanvas : public Component {
public:
    static InstructionCanvas& AddTo(SceneObject& parent);

    // Set by the scene
    Ref<GroupOpacity> setupText;
    Ref<GroupOpacity> stayPositionText;
    Ref<GroupOpacity> goText;
    Ref<UIRectangle> playerTextContainer;         // lies over the camera's picture
    LocalizedString playerTextLocalizationFormat; // takes "playerIndex"
    float setupTextTransitionDuration = 0.3f;
    float stayPositionTextDisplayDuration = 1.2f;
    float goTextAnimationDuration = 0.3f;
    float goTextDisplayDuration = 0.5f;
    Ref<SceneObject> gameSetupViewGO; // is hidden when the players are ready
    Ref<Button> closeButton;

    AsyncMessageBroker<> setupAnimationCompleted;
    AsyncMessageBroker<> closeDidPress;

    void SetupLevelStateBinding(const ReactiveProperty<LevelState>& levelState);
    void SetupBirdsBinding(const std::vector<Ref<Bird>>& birds);

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void AddPlayerText(Bird& bird, int index, float middle);
    void AddSeparator(float x);
    void AskToStay();

    std::vector<Ref<SceneObject>> setupSeparators_;
};

} // namespace FlappyJump
