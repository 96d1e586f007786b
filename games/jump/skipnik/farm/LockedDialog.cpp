/*
 * Shows on a signboard how many jumps are still to go between two unlock goals, and remembers once
 * the second is reached. Initialize builds the panel and subscribes to the jump count, so it has
 * to come before Disappear, which shrinks that panel and destroys the object.
 */
#include "games/jump/skipnik/farm/LockedDialog.h"

#include "engine/async/Waits.h"
#include "engine/motion/Easing.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "engine/ui/UIRectangle.h"
#include "games/jump/skipnik/art/Meadow.h"
#include "games/jump/skipnik/stats/StatsManager.h"

namespace JumpRope {

constexpr float dialogPopSeconds = 0.5f;

void LockedDialog::Initialize(
    StatsManager& statsManager, int lastRequiredCount, int requiredCount, float height) {
    UnlockProgress& progress = UnlockProgress::AddTo(AddSignboard(object(), height));
    progress.groupsDigits = groupsDigits;
    panel_ = progress.object();
    UIRectangle& panel = *panel_->Find<UIRectangle>(); // hangs down to the animal's head
    panel.SetAnchoredPosition({0, -panel.size().y / 2});
    // Runs from a scale of zero to the present one, so the panel pops up.
    Animate(LocalScaleOf(*panel_), glm::vec3(0),
        {.seconds = dialogPopSeconds, .easing = Easing::OutBack, .to = TweenTo::From});
    statsManager.jumpCount.Subscribe(*this, [=, this, &progress](int count) {
        // Counted from the previous goal: with goals of 100 and 250, a count of 160 shows 60 of
        // 150.
        progress.Show(count - lastRequiredCount, requiredCount - lastRequiredCount);
        // Stays true even if the count later falls.
        unlocked_ |= count >= requiredCount;
    });
}

Task<void> LockedDialog::Disappear() {
    Animate(LocalScaleOf(*panel_), glm::vec3(0), {.seconds = dialogPopSeconds, .easing = Easing::InBack});
    // As long as the tween, so the object is destroyed only after the panel has shrunk.
    co_await Delay(dialogPopSeconds);
    object().Destroy();
}

} // namespace JumpRope
