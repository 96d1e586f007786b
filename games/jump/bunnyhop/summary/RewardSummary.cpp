/*
 * Builds the summary view from animated stars and the jump metrics, and hands the view a function
 * through which the result of a finished game reaches both.
 */
#include "games/jump/bunnyhop/summary/RewardSummary.h"

#include "foundation/ui/ViewTemplate.h"
#include "foundation/ui/scaling/WholeScreenScaler.h"
#include "games/jump/bunnyhop/stars/JumpMetricsView.h"
#include "games/jump/bunnyhop/stars/StarsController.h"

namespace BunnyHop {

Template<RewardSystem::BunnyHopSummaryView> RewardSummary() {
    using RewardSystem::BunnyHopSummaryView;
    return ViewTemplate<BunnyHopSummaryView>({.name = "BunnyHopSummaryView"}, [](BunnyHopSummaryView& view) {
        view.object().Add<WholeScreenScaler>();
        StarsController& stars = AddStars(view, {.size = 300, .animate = true, .position = {0, 150}});
        JumpMetricsView& metrics = AddMetrics(view, {.size = Look::scoreText, .position = {0, -200}});
        metrics.showTotalFruitText.Set(false); // a result doesn't say how many there were
        // The view keeps references to the stars and the metrics, so both must live as long as
        // showResult can be called.
        view.showResult = [&stars, &metrics](const BunnyHopGameResult& result) {
            stars.numberOfStars.Set(result.stars);
            metrics.UpdateByGameResult(result);
        };
    });
}

} // namespace BunnyHop
