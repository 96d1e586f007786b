/*
 * Fills in the time and fruits of a finished level, then lets its stars fill one after another,
 * each with its own sound.
 */
#include "progression/postgame/BunnyHopSummaryView.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Rounding.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Label.h"

#include <fmt/format.h>

namespace RewardSystem {

static constexpr float secondsPerStar = 0.5f;

void BunnyHopSummaryView::OnStart() {
    // Rounds before splitting, so 59.6 seconds become 60 and show as 01:00, not 00:60.
    const int seconds = RoundHalfToEven(gameResult.duration);
    durationLabel->SetText(fmt::format("{:02}:{:02}", seconds / 60, seconds % 60));
    fruitsLabel->SetText(std::to_string(gameResult.fruits));

    for (std::size_t i = 0; i < stars.size(); ++i) {
        stars[i]->fillAmount = 0;
        // With 2 stars the shares are 1, 1 and 0: the first two start after 0.5 and 1 second, and
        // a third stays empty and silent.
        const float share = std::min(gameResult.stars - float(i), 1.0f);
        if (share <= 0)
            continue;
        const float delay = secondsPerStar * float(i + 1);
        Animate(PropertyOf(*stars[i], &Graphic::fillAmount), share,
            {.seconds = secondsPerStar / 2, .delay = delay});
        CallAfter(delay, [i] { PlaySound(Sound(fmt::format("star-{}", i + 1))); });
    }
}

} // namespace RewardSystem
