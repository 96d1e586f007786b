#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/motion/EffectSequence.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/ui/UIImage.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/common/AsyncMessageBroker.h"
#include "foundation/session/Session.h"
#include "foundation/settings/JumpGameRecords.h"
#include "foundation/text/ZULocalizedString.h"
#include "foundation/ui/View.h"
#include "gameframework/views/GameBackground.h"
#include "games/jump/bunnyhop/levels/JumpLevelConfig.h"

#include <memory>
#include <string>

namespace BunnyHop {

class JumpMetricsView;
class StarsController;

class JumpLevelSummaryViewModel : public Component {
public:
    // Whoever opens the view sets these before it starts; the paths may follow.
    ReactiveProperty<std::shared_ptr<ActivityBase>> game;
    ReactiveProperty<std::shared_ptr<Session>> session;
    ReactiveProperty<std::string> sessionVideoPath;
    ReactiveProperty<std::string> sessionThumbnailPath;
    ReactiveProperty<bool> isHighScore {false};
    ReactiveProperty<bool> showPrivacyTooltip {true};
    ReactiveProperty<LevelRef> currentLevel;
    ReactiveProperty<LevelRef> nextLevel; // none after the last

    AsyncMessageBroker<> onTapCloseButton;
    AsyncMessageBroker<> onTapReplayButton;
    AsyncMessageBroker<> onTapThumbnail;
    AsyncMessageBroker<> onTapNextLevelButton;
};

// What a run has earned, and what the next star takes. Its model is on the same object.
class JumpLevelSummaryView : public View {
public:
    static Template<JumpLevelSummaryView> StandardTemplate();

    // Set by the template
    Ref<JumpLevelSummaryViewModel> viewModel;
    Ref<GameBackground> background; // may be missing
    Ref<StarsController> starsController;
    Ref<SceneObject> gameOverSign; // in place of the stars
    Ref<SceneObject> newRecordText;
    Ref<JumpMetricsView> recordMetricView;
    Ref<JumpMetricsView> nextMetricView;
    Ref<Button> nextLevelButton;
    Ref<Button> shareVideoButton;
    Ref<Button> saveVideoButton;
    Ref<UIImage> thumbaialImage;
    Ref<SceneObject> tooltip;
    Ref<Button> replayButtonWin;  // the second choice
    Ref<Button> replayButtonLose; // the main button
    Ref<ZULocalizedString> currentLevelNameLocalizedString;
    Ref<ZULocalizedString> nextLevelNameLocalizedString;
    Ref<EffectSequence> initialTransitionFeedbacks;
    Ref<EffectSequence> winFeedbacks;
    Ref<EffectSequence> loseFeedbacks;

    Task<void> ShareVideo();
    Task<void> DownloadVideo();

protected:
    void OnStart() override;

private:
    Task<void> ShowRecord(JumpLevelRecord record);
    void ShowButtons(bool isCompleted);
    Task<void> ShowThumbnail(std::string path);
};

} // namespace BunnyHop
