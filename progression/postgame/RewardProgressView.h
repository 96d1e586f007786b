#pragma once

#include "foundation/catalogue/GameId.h"
#include "progression/postgame/BaseSummaryView.h"

#include <string>

class EffectSequence;
class Label;
class Slider;

namespace RewardSystem {

// The bar that the game's coins fill.
class RewardProgressView : public BaseSummaryView {
public:
    // Set by the template
    Ref<Slider> slider;
    Ref<Label> progressText;
    Ref<EffectSequence> feedbacks;             // its PropertyStep labelled "Slider" moves the slider
    std::string progressFormat = "{}/{}(+{})"; // of the points, the most that there can be, and the new ones

    int currentActivityPoints = 0;
    int maxActivityPoints = 0;
    int activityPointsToGain = 0;
    bool hasFinishedRun = false; // see BaseGameResult
    GameId gameId {};
    int newActivityPoints() const; // no more than the bar holds

    Event<> started; // the numbers are known

    void StartAnimation() override;

protected:
    void OnStart() override;
};

} // namespace RewardSystem
