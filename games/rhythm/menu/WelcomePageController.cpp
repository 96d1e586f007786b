/*
 * Wires the page's buttons to its events and runs its show, hide and background changes. Button
 * handlers are subscribed once in OnCreated; each calls VibrationManager first and then raises the
 * matching event, so what follows a click is left to the subscribers. Present and Dismiss finish
 * without waiting for anything, while the two background transitions wait for the animation
 * controller and share one busy flag.
 */
#include "games/rhythm/menu/WelcomePageController.h"

#include "engine/async/Lifetime.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/interaction/PointerTarget.h"
#include "games/rhythm/ui/VibrationManager.h"

namespace Rhythm {

void WelcomePageController::OnCreated() {
    tapToStartButton->PointerClicked.Subscribe(*this, [this](const PointerEvent&, float) {
        VibrationManager::OnStartButtonClick();
        sfxAudioSource->PlayOnce(startButtonClip);
        StartButtonClicked.Raise();
    });
    // Unlike a tap, a long press plays no clip.
    tapToStartButton->SuperLongPressed.Subscribe(*this, [this] {
        VibrationManager::OnStartButtonClick();
        StartButtonLongPressed.Raise();
    });
    backButton->clicked.Subscribe(*this, [this] {
        VibrationManager::OnBackButtonClick();
        BackButtonClicked.Raise();
    });
    creditsButton->clicked.Subscribe(*this, [this] {
        VibrationManager::OnButtonClick();
        CreditsButtonClicked.Raise();
    });
}

void WelcomePageController::SetBackButtonActive(bool active) {
    backButton->object().SetActive(active);
    backButton->isInteractable = active; // or Escape would press it
}

Task<void> WelcomePageController::Present(bool) {
    GoActive();
    if (backgroundVideoPlayer)
        backgroundVideoPlayer->Play();
    co_return;
}

Task<void> WelcomePageController::Dismiss(bool) {
    if (backgroundVideoPlayer)
        backgroundVideoPlayer->Stop();
    GoInactive();
    co_return;
}

Task<void> WelcomePageController::TransitFromWelcomeToCreditsBackground(bool instantly) {
    // A dropped call completes at once, so its caller can't tell it from a finished transition.
    if (transition_.IsSet())
        co_return;
    // Kept as a local so that it lives across the co_await and the flag stays set until the
    // coroutine ends.
    const Lifetime running = transition_.Set();
    tapToStartButton->object().SetActive(false);
    co_await animationController->TransitFromWelcomeToCreditsBackground(instantly);
}

Task<void> WelcomePageController::TransitFromCreditsBackgroundToWelcome(bool instantly) {
    if (transition_.IsSet())
        co_return;
    const Lifetime running = transition_.Set();
    co_await animationController->TransitFromCreditsBackgroundToWelcome(instantly);
    // Comes back only after the animation, so the page can't be started halfway through it.
    tapToStartButton->object().SetActive(true);
}

} // namespace Rhythm
