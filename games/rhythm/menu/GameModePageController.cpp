/*
 * Runs the four transitions of the page and keeps its keys and its placement in step with them. A
 * button press moves nothing by itself: it raises an event, and the coordinator calls the
 * transition that follows. All four hold the same busy flag and record the new state only once the
 * animation has ended. If the flag is already held they return at once, so the caller's await then
 * ends without a move.
 */
#include "games/rhythm/menu/GameModePageController.h"

#include "engine/async/Lifetime.h"
#include "engine/render/Screen.h"
#include "games/rhythm/ui/VibrationManager.h"

namespace Rhythm {

static constexpr float musicFadeSeconds = 0.3f;

void GameModePageController::OnCreated() {
    // The size at creation counts as the placed one, so OnFrame acts only on a later change.
    screenSize_ = Screen::Current().size();
    slashButton->clicked.Subscribe(*this, [this] { SelectMode(slashGameInfo); });
    catchButton->clicked.Subscribe(*this, [this] { SelectMode(catchGameInfo); });
    backButton->clicked.Subscribe(*this, [this] {
        VibrationManager::OnBackButtonClick();
        BackButtonClicked.Raise();
    });
}

void GameModePageController::SelectMode(const GameModeInfoPtr& info) {
    VibrationManager::OnStartButtonClick();
    keyboardController->SetEnabled(false);
    GameModeSelected.Raise(info);
}

// If no entry holds the button, the keyboard keeps the sort order it had.
void GameModePageController::StartKeysAt(const Ref<Button>& button) {
    for (const KeyboardControlButton& entry : keyboardController->buttons)
        if (entry.button == Ref<Selectable>(button))
            keyboardController->initialSortOrder = entry.sortOrder;
}

// When the window has another shape, the halves go where they would have gone in that one.
void GameModePageController::OnFrame() {
    // A resize during a transition is not lost: screenSize_ keeps the old size, so the first frame
    // after the transition still sees the difference.
    if (screenSize_ == Screen::Current().size() || transition_.IsSet())
        return;
    screenSize_ = Screen::Current().size();
    // This leaves the halves side by side, as in GameModeSelection, so the other two states are
    // reached from there by repeating their transition instantly.
    animationController->PlaceHalves();
    if (state_ == State::WelcomeStandby)
        Forget(TransitFromModeSelectionToWelcomeStandby(true));
    else if (state_ == State::MusicMenuBackground)
        Forget(TransitFromModeSelectionToMusicMenuBackground(animationController->curInfo(), true));
}

Task<void> GameModePageController::StopBackgroundMusic(bool instantly) {
    return backgroundMusicController->StopRunning(instantly, musicFadeSeconds);
}

Task<void> GameModePageController::TransitFromModeSelectionToMusicMenuBackground(
    GameModeInfoPtr selectedModeInfo, bool instantly) {
    if (transition_.IsSet())
        co_return;
    const Lifetime running = transition_.Set();
    keyboardController->SetEnabled(false);
    // Silent when instant, as when a resize or the return from a song repeats the move.
    if (!instantly)
        sfxAudioSource->PlayOnce(gameSelectClip);
    co_await animationController->TransitFromModeSelectionToMusicMenuBackground(selectedModeInfo, instantly);
    state_ = State::MusicMenuBackground;
}

Task<void> GameModePageController::TransitFromModeSelectionToWelcomeStandby(bool instantly) {
    if (transition_.IsSet())
        co_return;
    const Lifetime running = transition_.Set();
    keyboardController->SetEnabled(false);
    co_await animationController->TransitFromModeSelectionToWelcomeStandby(instantly);
    state_ = State::WelcomeStandby;
}

Task<void> GameModePageController::TransitFromMusicMenuBackgroundToModeSelection(bool instantly) {
    if (transition_.IsSet())
        co_return;
    const Lifetime running = transition_.Set();
    co_await animationController->TransitFromMusicMenuBackgroundToModeSelection(instantly);
    state_ = State::GameModeSelection;
    // The keys start at the mode whose songs were just left, which has to be set before the
    // keyboard is enabled.
    StartKeysAt(animationController->curInfo()->type == GameModeType::Slash ? slashButton : catchButton);
    keyboardController->SetEnabled(true);
}

Task<void> GameModePageController::TransitFromWelcomeStandbyToModeSelection(bool instantly) {
    if (transition_.IsSet())
        co_return;
    const Lifetime running = transition_.Set();
    co_await animationController->TransitFromWelcomeStandbyToModeSelection(instantly);
    state_ = State::GameModeSelection;
    keyboardController->SetEnabled(true);
}

} // namespace Rhythm
