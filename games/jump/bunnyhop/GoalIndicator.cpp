/*
 * Turns the player's height into a share of the climb and moves the marker by it. Reset takes the
 * starting height that OnFrame measures from: with a start at 1 and a goal at 11, height 6 gives
 * 0.5.
 */
#include "games/jump/bunnyhop/GoalIndicator.h"

#include <algorithm>

namespace BunnyHop {

void GoalIndicator::Reset() {
    playerInitialHeight_ = player->transform().position().y;
    progress = 0;
    PlaceMarker(indicatorInitialPosition);
}

void GoalIndicator::OnFrame() {
    if (!goal || !player)
        return;
    progress = (player->transform().position().y - playerInitialHeight_)
        / (goal->transform().position().y - playerInitialHeight_);
    PlaceMarker((indicatorTopPosition - indicatorBottomPosition) * progress);
    if (bar)
        bar->fillAmount = std::clamp(progress, 0.0f, 1.0f);
}

void GoalIndicator::PlaceMarker(float height) {
    playerIndicator->SetAnchoredPosition({playerIndicator->anchoredPosition().x, height});
}

} // namespace BunnyHop
