#include "progression/postgame/RewardProgressView.h"

#include "engine/motion/EffectSequence.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Slider.h"

#include <fmt/format.h>

namespace RewardSystem {

int RewardProgressView::newActivityPoints() const {
    return std::min(maxActivityPoints, currentActivityPoints + std::max(activityPointsToGain, 0));
}

void RewardProgressView::OnStart() {
    slider->SetRange(0, float(maxActivityPoints));
    slider->Set(float(currentActivityPoints));
    progressText->SetText(fmt::format(fmt::runtime(progressFormat), newActivityPoints(), maxActivityPoints,
        newActivityPoints() - currentActivityPoints));
    started.Raise();
}

void RewardProgressView::StartAnimation() {
    PropertyStep<float>& filling = feedbacks->Find<PropertyStep<float>>("Slider");
    filling.from = float(currentActivityPoints);
    filling.to = float(newActivityPoints());
    feedbacks->completed.Subscribe(*this, [this] { CompleteAfter(1); });
    feedbacks->Play();
}

} // namespace RewardSystem
