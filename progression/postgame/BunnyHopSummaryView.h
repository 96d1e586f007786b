#pragma once

#include "progression/PostGameSummary.h"
#include "progression/postgame/BaseSummaryView.h"

#include <functional>

namespace RewardSystem {

// The result of a level, with the stars and the metrics that its game also shows elsewhere.
class BunnyHopSummaryView : public BaseSummaryView {
public:
    std::function<void(const BunnyHopGameResult&)> showResult; // set by the game's template

    BunnyHopGameResult gameResult;

    void StartAnimation() override { CompleteAfter(5); }

protected:
    void OnStart() override { showResult(gameResult); }
};

} // namespace RewardSystem
