/*
 * Shows the exit and retry buttons after a tap on the board or a navigation key, and fades them
 * out autoHideTimeout seconds later. The two buttons only raise events; leaving or restarting is
 * up to the subscribers.
 */
#include "games/rhythm/play/GameControlsManager.h"

#include "engine/async/Task.h"
#include "engine/core/Time.h"
#include "engine/input/Keys.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/interaction/FocusScope.h"
#include "engine/ui/interaction/Selection.h"
#include "games/rhythm/ui/AnimationUtils.h"
#include "games/rhythm/ui/VibrationManager.h"

#include <array>

namespace Rhythm {

void GameControlsManager::OnCreated() {
    activationBoard->clicked.Subscribe(*this, [this] { Reveal(); });
    exitButton->clicked.Subscribe(*this, [this] {
        VibrationManager::OnStopButtonClick();
        ExitButtonClicked.Raise();
    });
    retryButton->clicked.Subscribe(*this, [this] {
        VibrationManager::OnStartButtonClick();
        audioSource->PlayOnce(retryClickClip);
        RetryButtonClicked.Raise();
    });
}

static bool NavigationKeyWentDown() {
    static constexpr std::array keys {
        Key::Escape, Key::Return, Key::JoystickButton0, Key::Left, Key::Right, Key::Up, Key::Down};
    return std::any_of(keys.begin(), keys.end(), [](Key key) { return WentDown(key); });
}

void GameControlsManager::OnFrame() {
    if (HasKeys(*this) && NavigationKeyWentDown()) {
        // The press that brings up a hidden layer is marked as handled first, so that a Return
        // can't also click a button on it.
        if (!autoHidingLayer->object().IsActive()) // this key only shows the buttons
            MarkReturnAsHandled();
        Reveal();
    }
    // Cleared before hiding, so the fade starts once and not again on every later frame.
    if (nextAutoHideTime_ && Now().gameSeconds() > *nextAutoHideTime_) {
        nextAutoHideTime_.reset();
        HideLayerWithAnimation();
    }
}

void GameControlsManager::Reveal() {
    ShowLayerWithAnimation();
    // Each reveal moves the deadline: with a timeout of 5, presses at 10 s and 13 s hide the layer
    // after 18 s.
    nextAutoHideTime_ = Now().gameSeconds() + autoHideTimeout;
}

void GameControlsManager::ShowLayerWithAnimation() {
    autoHidingLayer->object().SetActive(true);
    Forget(AnimationUtils::Fade(*autoHidingLayer, 1, AnimationUtils::defaultAnimationDuration));
}

void GameControlsManager::HideLayerWithAnimation() {
    Forget(AnimationUtils::FadeOut(autoHidingLayer, AnimationUtils::defaultAnimationDuration));
}

} // namespace Rhythm
