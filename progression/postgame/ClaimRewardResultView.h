#pragma once

#include "progression/postgame/BaseSummaryView.h"
#include "progression/rewards/RewardItem.h"

namespace RewardSystem {

// The prizes of a chest.
class ClaimRewardResultView : public BaseSummaryView {
public:
    // Set by the template: the one at index n holds n RewardTileViews. The last one serves for more.
    std::vector<Ref<SceneObject>> tileArrangementByItemCount;

    RewardItems items;

    void UpdateView();
    void StartAnimation() override { CompleteAfter(8); }
    Task<void> StartEnterTransition() override; // first lets the player see the chest burst
};

} // namespace RewardSystem
