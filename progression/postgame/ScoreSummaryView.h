#pragma once

#include "progression/PostGameSummary.h"
#include "progression/postgame/BaseSummaryView.h"

class Label;

namespace RewardSystem {

class ScoreSummaryView : public BaseSummaryView {
public:
    // Set by the template
    Ref<Label> scoreTextLabel;
    Ref<Label> scoreValueLabel;
    float countUpSeconds = 0; // until the score has come up to what it is

    ScoreGameResult gameResult {0};

    void StartAnimation() override { CompleteAfter(2); }

protected:
    void OnStart() override;

private:
    void ShowScore(int score);

    int shownScore_ = 0;
    double nextTickSeconds_ = 0;
};

} // namespace RewardSystem
