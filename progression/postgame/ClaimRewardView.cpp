/*
 * Prepares the camera picture and makes the chest breakable by touch one second after its entrance
 * starts.
 */
#include "progression/postgame/ClaimRewardView.h"

#include "engine/motion/EffectSequence.h"
#include "engine/ui/Canvas.h"

namespace RewardSystem {

static constexpr float secondsUntilBreakable = 1;

void ClaimRewardView::Initialize() {
    // Set baseSortingOrder before calling Initialize; it is read only here.
    videoDisplayCanvas->order = baseSortingOrder;
    videoInputCanvas->object().layer = LayerNamed("Overlay");
    arInput->SetActive(true);
}

void ClaimRewardView::StartAnimation() {
    chestTransitionFeedback->Play();
    CallAfter(secondsUntilBreakable, [this] { chest->isInteractable = true; });
}

} // namespace RewardSystem
