/*
 * Keeps the ball bouncing in a demo whenever nothing is being struck. Play clears isStriking_
 * before the base class acts, and Strike sets it, so a round without a strike falls back to
 * dribbling with the hand chosen last.
 */
#include "games/drills/dribble/DribbleDemoPlayer.h"

#include "gameframework/kit/hud/Timer.h"
#include "games/drills/dribble/DribbleController.h"

namespace DribbleDrill {

// A demo has no set-up that would start the counter.
void DribbleDemoPlayer::GetReady() {
    DribbleController& counter = *ActiveScene().FindInChildren<DribbleController>();
    if (counter.state.value() != DribbleController::DribbleCounterState::Initializing)
        return;
    counter.endText.clear();
    // With a target of 0, the first bounce ends the counter, and without an end text it does so at
    // once.
    counter.StartCounter(0);
    counter.timer->object().SetActive(false);
    body().Dribble(ballHand_);
}

void DribbleDemoPlayer::Play() {
    isStriking_ = false;
    DemoPlayer::Play();
    if (!isStriking_)
        body().Dribble(ballHand_);
}

void DribbleDemoPlayer::Strike(glm::vec2 place) {
    isStriking_ = true;
    const Side nearHand = place.x < Hips().x ? Side::Left : Side::Right;
    const bool hitsWithBall = bool(ActiveScene().FindNamed("Ball", Search::InactiveToo));
    ballHand_ = hitsWithBall ? nearHand : Other(nearHand);
    // The ball has to be in the near hand before it can reach the target; until then that hand
    // dribbles.
    if (hitsWithBall && body().ballHand() == ballHand_) {
        ReachWithBall(place);
        return;
    }
    body().Dribble(ballHand_);
    if (!hitsWithBall)
        Reach(nearHand, place);
}

} // namespace DribbleDrill
