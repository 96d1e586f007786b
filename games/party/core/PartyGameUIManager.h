#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Template.h"
#include "foundation/common/AsyncMessageBroker.h"
#include "foundation/ui/ViewManager.h"
#include "gameframework/ingame/setup/GameSetupViewModel.h"
#include "pose/CvDetectionManager.h"

#include <memory>

class AlertDialogView;
class AnimatedSetupInstruction;
class GameControlView;
class GameSetupView;
class GameSummaryViewModel;
class JambooPartyGameSummaryView;

namespace Bomblin {

class PartyGameCore;

// The screens around a minigame: set-up, stop button and summary, as the state of the core says. It is the
// only way out of the scene, and whoever has loaded that decides what follows.
class PartyGameUIManager : public ViewManager {
public:
    enum class StopGameAlert { JambooParty, None };

    // Set by the scene
    Ref<PartyGameCore> gameCore;
    Ref<CvDetectionManager> cvDetectionManager;
    Template<GameControlView> controlViewTemplate;
    Template<JambooPartyGameSummaryView> summaryViewTemplate; // without one, the scene is left at once
    GameSetupViewModel::Config setupConfig;

    // A metagame may change these before the scene starts.
    Ref<GameSetupView> gameSetupView; // while its object is inactive, the game begins without a set-up
    bool autoDismissSummary = false;
    int summaryScreenDuration = 3; // seconds until then
    StopGameAlert stopGameAlert = StopGameAlert::None;
    Template<AnimatedSetupInstruction> ruleCardTemplate; // shown in place of a set-up; may be missing

    AsyncMessageBroker<> onExitGame; // once

    void OnTapGameControlViewStopButton();
    void OnTapGameSummaryViewCloseButton() { NavigateBackToHomeUIScene(); }
    void NavigateBackToHomeUIScene();

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    Task<void> OpenGameSetupView();
    Task<void> ShowRuleCard();
    Task<void> OpenGameControlView();
    Task<void> OpenStopGameAlertView();
    Task<void> LeaveMatch(Ref<AlertDialogView> dialog);
    void StopGame();
    Task<void> OpenGameSummaryView();
    Task<void> FindSessionFiles(std::shared_ptr<GameSummaryViewModel> model);

    std::shared_ptr<GameSetupViewModel> setupModel_;
    Ref<AnimatedSetupInstruction> ruleCard_;
    bool hasExited_ = false;
};

} // namespace Bomblin
