#pragma once

#include "progression/postgame/BaseSummaryView.h"
#include "progression/rewards/RewardItem.h"

namespace RewardSystem {

// The prizes of a chest.
class ClaimRewardResultView : public BaseSummaryView {
public:
    // Set by the template: the one at index n holds n RewardTileViews. The last one serves for more.
    std::vector<Ref<SceneObject>> tileArrangementByItemCount;
    float secondsUntilShown = 0; // in which the player sees the chest burst

    RewardItems items;

    void UpdateView();
    void StartAnimation() override { CompleteAfter(8); }
    Task<void> StartEnterTransition() override;
};

} // namespace RewardSystem
