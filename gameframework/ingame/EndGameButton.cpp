/*
 * Shows and hides a button with one tween, played forwards or backwards, and lets a timer call the
 * same toggle to hide it.
 */
#include "gameframework/ingame/EndGameButton.h"

#include "engine/motion/Tween.h"

void EndGameButton::OnStart() {
    tween_ = FindTween(object(), "fadeButton");
    object().SetActive(false);
}

Task<void> EndGameButton::ToggleVisibility() {
    if (!tween_)
        co_return;
    // Drops a waiting automatic hide, which would otherwise bring a button back that was hidden by
    // hand.
    CancelCalls();
    isShowing_ = !isShowing_;
    if (!isShowing_) {
        tween_->PlayBackwards();
        co_await tween_->Finished();
        object().SetActive(false);
        co_return;
    }
    object().SetActive(true);
    tween_->PlayForwards();
    co_await tween_->Finished();
    CallAfter(autoHideInterval, [this] { AutoHide(); });
}
