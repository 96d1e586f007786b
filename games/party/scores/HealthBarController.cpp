/*
 * Shows a score of lives as a bar: the fraction sets the fill, and the fill picks the colour from
 * the stages.
 */
#include "games/party/scores/HealthBarController.h"

#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "foundation/Logger.h"

#include <fmt/format.h>

#include <algorithm>
#include <string>

namespace Bomblin {

void HealthBarController::OnCreated() {
    if (progressText)
        progressText->SetText("");
}

void HealthBarController::UpdateProgress(const LivesScore& currentLivesScore) {
    if (progressText)
        progressText->SetText(std::to_string(currentLivesScore.value()));
    UpdateProgress01(currentLivesScore.fraction());
}

void HealthBarController::UpdateProgress01(float normalizedProgress) {
    const float fill = std::clamp(normalizedProgress, 0.f, 1.f);
    progressBar->fillAmount = fill;

    constexpr auto threshold = &HealthBarColorStage::useIfHealthBelowThreshold;
    // The search below needs ascending thresholds, and the scene may list them in another order.
    std::ranges::stable_sort(colorStages, {}, threshold);
    // The first stage at or above the fill is taken: with stages at 0.3 and 1, a fill of 0.3 takes
    // the first and 0.31 the second. Above the highest threshold the colour stays and an error is
    // logged.
    const auto stage = std::ranges::lower_bound(colorStages, fill, {}, threshold);
    if (stage != colorStages.end())
        progressBar->color = stage->color;
    else
        Logger::LogError(
            fmt::format("Update health bar fill color encountered error: no stage for {}", fill));
}

} // namespace Bomblin
