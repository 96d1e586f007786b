/*
 * Shows the prizes in the arrangement that fits their number, after a delay.
 */
#include "progression/postgame/ClaimRewardResultView.h"

#include "engine/async/Waits.h"
#include "progression/postgame/RewardTileView.h"

namespace RewardSystem {

void ClaimRewardResultView::UpdateView() {
    // With four arrangements, 0 to 3, five items use index 3. The list must not be empty, and the
    // chosen entry must be set; others may be null.
    SceneObject& chosen =
        *tileArrangementByItemCount.at(std::min(items.size(), tileArrangementByItemCount.size() - 1));
    for (const Ref<SceneObject>& arrangement : tileArrangementByItemCount)
        if (arrangement)
            arrangement->SetActive(false);
    // Made active before the search below, which does not ask for inactive objects.
    chosen.SetActive(true);

    const std::vector<Ref<RewardTileView>> tiles = chosen.FindAllInChildren<RewardTileView>();
    // Items beyond the number of tiles are not shown.
    for (std::size_t i = 0; i < std::min(tiles.size(), items.size()); ++i) {
        const auto model = std::make_shared<RewardTileViewModel>();
        model->rewardItem.Set(items[i]);
        tiles[i]->SetModel(model);
    }
}

Task<void> ClaimRewardResultView::StartEnterTransition() {
    object().SetActive(false);
    co_await Delay(secondsUntilShown);
    // Shown again before the base transition starts, so that it runs on an active object.
    object().SetActive(true);
    co_await View::StartEnterTransition();
}

} // namespace RewardSystem
