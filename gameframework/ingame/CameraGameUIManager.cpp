/*
 * Opens the screen that belongs to each state of a camera game: setup, the controls while it is
 * played, and the summary. The setup leads on to OnInitialSetupDone() or back to the home screen,
 * and the stop button leads to the core's StopGame(), with a question before it if the scene wants
 * one. The screens follow the core's state, and do not open one another.
 */
#include "gameframework/ingame/CameraGameUIManager.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Log.h"
#include "engine/ui/Canvas.h"
#include "foundation/analytics/GameEvents.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/ui/AlertDialogView.h"
#include "foundation/ui/AlertDialogViewModel.h"
#include "gameframework/ingame/AudioSourceManager.h"
#include "gameframework/ingame/GameControlView.h"
#include "gameframework/ingame/GameControlViewModel.h"
#include "gameframework/ingame/setup/GameSetupView.h"

using SetupStage = GameSetupViewModel::SetupStage;

void CameraGameUIManager::OpenScreensBy(const ReactiveProperty<GameState>& state) {
    const auto openWhen = [&](GameState opening, Task<void> (CameraGameUIManager::*open)()) {
        // Each of the three screens has its own OneAtATime, so a repeated state waits for the same
        // screen's last opening but not for the other screens.
        state.Subscribe(*this, [=, openNext = OneAtATime(*this, WhileBusy::Wait, [=, this] {
            return (this->*open)();
        })](GameState newState) {
            if (newState == opening)
                openNext();
        });
    };
    openWhen(GameState::Setup, &CameraGameUIManager::OpenGameSetupView);
    openWhen(GameState::Playing, &CameraGameUIManager::OpenGameControlView);
    openWhen(GameState::Ended, &CameraGameUIManager::OpenGameSummaryView);
    state.Subscribe(*this,
        [](GameState newState) { Log(LogLevel::Line, "State updated to " + std::string(NameOf(newState))); });
}

// ---- Before the game ---------------------------------------------------------------------------------

std::shared_ptr<GameSetupViewModel> CameraGameUIManager::BeginSetup() {
    Analytics::StartGameSetup(*core().activity);
    if (gameSetupView)
        gameSetupView->canvas().order += liftedOrder;
    const auto model = std::make_shared<GameSetupViewModel>(setupConfig, core().activity, cvDetectionManager);
    setupModel_ = model;
    // The model is captured by reference, because a shared_ptr kept in its own events would hold
    // it alive for good. Both ways out, completing and closing, act only if End() returns true.
    model->setupStage.Subscribe(*this, [this, &model = *model](SetupStage stage) {
        if (stage == SetupStage::Completed && model.End())
            FinishSetup();
    });
    model->onTapCloseButton.Subscribe(*this, [this, &model = *model] {
        if (model.End())
            NavigateBackToHomeUIScene();
    });
    model->playAudio.Subscribe(*this, [this](const std::shared_ptr<AudioClip>& clip) {
        core().audioSourceManager->soundEffect->PlayOnce(clip);
    });
    return model;
}

void CameraGameUIManager::FinishSetup() {
    // The closing is not awaited, so play begins while the view may still be on its way out.
    if (gameSetupView)
        Forget(CloseView(gameSetupView));
    core().OnInitialSetupDone();
}

// ---- In the game -------------------------------------------------------------------------------------

Task<void> CameraGameUIManager::OpenStopButton(Template<GameControlView> controls) {
    GameControlView& view = controls.Instantiate(object());
    view.canvas().order += liftedOrder;
    view.SetModel(std::make_shared<GameControlViewModel>());
    // The model and its handler are in place before the view opens, so the first tap already
    // counts.
    view.model()->onTapStopButton.Subscribe(*this, [this] { OnTapGameControlViewStopButton(); });
    co_await OpenView(view);
}

void CameraGameUIManager::OnTapGameControlViewStopButton() {
    if (stopGameAlert == StopGameAlert::None)
        StopGame();
    else
        Forget(OpenStopGameAlertView());
}

Task<void> CameraGameUIManager::OpenStopGameAlertView() {
    return AskBeforeStopping(AlertDialogViewModel::JambooPartyEndGameAlert());
}

Task<void> CameraGameUIManager::AskBeforeStopping(std::shared_ptr<AlertDialogViewModel> question) {
    const Ref<AlertDialogView> dialog = co_await OpenAlertDialog(question);
    // The left button only closes the dialog and the game goes on. The right one closes it and
    // then stops the game.
    question->onTapLeftButton.Subscribe(*dialog, [dialog] { Forget(dialog->Close()); });
    question->onTapRightButton.Subscribe(*this, [this, dialog] { Forget(StopGameAfter(dialog)); });
}

Task<void> CameraGameUIManager::StopGameAfter(Ref<AlertDialogView> dialog) {
    // The game plays on while the dialog closes, so its state is looked at only afterwards, in
    // StopGame().
    co_await dialog->Close();
    StopGame();
}

// The game may have ended by itself since the player reached for the button.
void CameraGameUIManager::StopGame() {
    // Outside of Playing the tap is dropped, since the core treats such a call as an error.
    if (core().gameState() == GameState::Playing)
        core().StopGame(true);
}
