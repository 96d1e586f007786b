/*
 * Runs a summary screen from start to close: AutoTransit starts the animation, waits for
 * onAnimationComplete and then closes the view if asked to.
 */
#include "progression/postgame/BaseSummaryView.h"

#include "foundation/ui/ViewManager.h"

namespace RewardSystem {

Task<void> BaseSummaryView::WaitUntilAnimationComplete() { co_await onAnimationComplete.Next(); }

Task<void> BaseSummaryView::AutoTransit(bool autoCloseView) {
    StartAnimation();
    // Waiting begins only after StartAnimation has returned, so completion should be published
    // later than that, as CompleteAfter does.
    co_await WaitUntilAnimationComplete();
    if (autoCloseView)
        co_await GetParentViewManager()->CloseView(*this);
}

void BaseSummaryView::CompleteAfter(float seconds) {
    CallAfter(seconds, [this] { onAnimationComplete.Publish(); });
}

} // namespace RewardSystem
