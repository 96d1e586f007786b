#pragma once

#include "progression/PostGameSummary.h"
#include "progression/postgame/BaseSummaryView.h"

class Graphic;
class Label;

namespace RewardSystem {

// The stars, the cherries and the time of a level.
class BunnyHopSummaryView : public BaseSummaryView {
public:
    // Set by the template
    std::vector<Ref<Graphic>> stars; // filled one after the other, the last one in part
    Ref<Label> fruitsLabel;
    Ref<Label> durationLabel;

    BunnyHopGameResult gameResult;

    void StartAnimation() override { CompleteAfter(5); }

protected:
    void OnStart() override;
};

} // namespace RewardSystem
