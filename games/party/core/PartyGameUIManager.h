#pragma once

#include "gameframework/ingame/CameraGameUIManager.h"

#include <memory>

class AnimatedSetupInstruction;
class GameSummaryViewModel;
class JambooPartyGameSummaryView;

namespace Bomblin {

class PartyGameCore;

// The screens around a minigame. It is the only way out of the scene, and whoever has loaded that decides
// what follows.
class PartyGameUIManager : public CameraGameUIManager {
public:
    // Set by the scene
    Ref<PartyGameCore> gameCore;
    Template<GameControlView> controlViewTemplate;
    Template<JambooPartyGameSummaryView> summaryViewTemplate; // without one, the scene is left at once
    Template<AnimatedSetupInstruction> ruleCardTemplate;      // shown in place of a set-up; may be missing

    Task<void> OpenGameSetupView() override;
    Task<void> OpenGameControlView() override;
    Task<void> OpenGameSummaryView() override;
    void OnTapGameControlViewStopButton() override;
    void OnTapGameSummaryViewCloseButton() { NavigateBackToHomeUIScene(); }
    void NavigateBackToHomeUIScene() override; // once

protected:
    void OnStart() override;
    void OnFrame() override;
    CameraGameCore& core() const override;
    Task<void> StopGameAfter(Ref<AlertDialogView> dialog) override;

private:
    Task<void> ShowRuleCard();
    Task<void> FindSessionFiles(std::shared_ptr<GameSummaryViewModel> model);

    Ref<AnimatedSetupInstruction> ruleCard_;
    bool hasExited_ = false;
};

} // namespace Bomblin
