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

    ScoreGameResult gameResult {0};

    void StartAnimation() override { CompleteAfter(2); }

protected:
    void OnStart() override; // counts up to the score

private:
    void ShowScore(int score);

    int shownScore_ = 0;
    double nextTickSeconds_ = 0;
};

} // namespace RewardSystem
