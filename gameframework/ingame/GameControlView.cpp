/*
 * Turns a short tap or a key press over the running game into showing or hiding an overlay with
 * the stop button. OnFrame recognizes the input, OnTapUnderlayButton tells the model and toggles
 * the overlay, and a timer started after the fade calls the same toggle to hide it. Taps are
 * published through the model, so it must be set before the first input arrives.
 */
#include "gameframework/ingame/GameControlView.h"

#include "engine/core/Time.h"
#include "engine/input/Keys.h"
#include "engine/input/Pointer.h"
#include "engine/motion/Tween.h"
#include "engine/text/LocalizedString.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/Interface.h"
#include "engine/ui/interaction/FocusScope.h"
#include "engine/ui/interaction/Selection.h"
#include "foundation/ui/ViewTemplate.h"
#include "foundation/ui/scaling/BinaryCanvasScalarMatch.h"
#include "gameframework/ingame/GameControlViewModel.h"

static constexpr double longestTap = 0.3; // in seconds

Template<GameControlView> GameControlView::StandardTemplate() {
    return ViewTemplate<GameControlView>({.name = "GameControls"}, [](GameControlView& view) {
        view.object().Add<BinaryCanvasScalarMatch>();
        SceneObject& overlay = AddGroup(view, {.name = "Overlay"}).object();
        view.overlay = overlay.Add<GroupOpacity>();
        view.stopButton = AddButton(overlay,
            {.label = Localized("button_stop_game"),
                .icon = "stop",
                .kind = ButtonKind::Plain,
                .place = BottomCenter({0, Look::safeY}),
                .name = "Stop",
                .onClick = [&view] { view.OnTapStopButton(); }});
    });
}

void GameControlView::OnCreated() {
    View::OnCreated();
    // Set before the tween is made, which is given only its target of 1 and so fades in from 0.
    overlay->alpha = 0;
    overlay->object().SetActive(false);
    overlayFadeIn_ = Animate(PropertyOf(*overlay, &GroupOpacity::alpha), 1,
        {.seconds = overlayFadeDuration, .easing = Easing::OutCubic, .isPlaying = false});
}

// Nothing lies between the pointer and the game, so that targets can be clicked. A button that stays down is
// no tap: it holds up a drawn player's hand.
bool GameControlView::WasPlayingScreenTapped() {
    if (WentDown(PointerButton::Left)) {
        // A press on a button gets a deadline of 0, which has long passed at the release, so it
        // doesn't toggle the overlay as well. A press elsewhere at 10.0 seconds may end until
        // 10.3: a release at 10.2 is a tap, one at 10.5 is not.
        const Ref<SceneObject> hit = Interface::Current().ObjectAt(PointerPosition());
        const bool isOnButton = hit && hit->FindInParents<PointerTarget>();
        tapEndsBy_ = isOnButton ? 0 : Now().realSeconds() + longestTap;
    }
    // The deadline is used up by the release, so each press counts for one tap at most.
    return WentUp(PointerButton::Left) && Now().realSeconds() <= std::exchange(tapEndsBy_, 0);
}

static bool WasKeyPressed() {
    return WentDown(Key::Return) || WentDown(Key::Escape) || WentDown(Key::JoystickButton0);
}

void GameControlView::OnFrame() {
    // While another view has the keys, neither taps nor keys reach the overlay.
    if (!HasKeys(*this))
        return;
    if (WasPlayingScreenTapped()) {
        OnTapUnderlayButton();
    } else if (!isShowingOverlay_ && WasKeyPressed()) {
        // Showing the overlay selects the stop button. Without this mark the same press of Return
        // could go on to that button and stop the game.
        MarkReturnAsHandled();
        OnTapUnderlayButton();
    }
}

void GameControlView::OnTapStopButton() { model_->onTapStopButton.Publish(); }

void GameControlView::OnTapUnderlayButton() {
    model_->onTapUnderlayButton.Publish();
    Forget(ToggleOverlay());
}

Task<void> GameControlView::ToggleOverlay() {
    // Ends the wait for the automatic hide; after a hide by hand it would show the overlay again.
    CancelCalls();
    isShowingOverlay_ = !isShowingOverlay_;
    if (!isShowingOverlay_) {
        if (SelectedObject() == Ref<SceneObject>(stopButton->object())) // and not a later view
            ClearSelection();
        overlayFadeIn_->PlayBackwards();
        co_await overlayFadeIn_->Finished();
        // Only after the fade, as an inactive overlay would vanish at once.
        overlay->object().SetActive(false);
        co_return;
    }
    overlay->object().SetActive(true);
    Select(stopButton->object());
    overlayFadeIn_->PlayForwards();
    co_await overlayFadeIn_->Finished();
    CallAfter(overlayAutoHideInterval, [this] { Forget(ToggleOverlay()); });
}
