#pragma once

#include "foundation/ui/View.h"

namespace RewardSystem {

// A screen of the show after a game. It says when its animation is complete, which paces the show.
class BaseSummaryView : public View {
public:
    AsyncMessageBroker<> onAnimationComplete;

    virtual void StartAnimation() = 0;
    virtual Task<void> WaitUntilAnimationComplete();
    virtual Task<void> AutoTransit(bool autoCloseView);

protected:
    void CompleteAfter(float seconds);
};

} // namespace RewardSystem
