#include "games/drills/teamflow/TwoPlayerOrderedBonusTarget.h"

#include "engine/core/Time.h"
#include "engine/physics/Collider.h"
#include "games/drills/teamflow/TwoPlayerOrderedReactionRoundController.h"

namespace TeamFlow {

constexpr std::int64_t millisecondsToJoin = 750;

void TwoPlayerOrderedBonusTarget::OnCreated() {
    object().Find<Collider>()->triggerStayed.Subscribe(
        *this, [this](const Ref<Collider>& other) { HandleTouch(*other); });
}

void TwoPlayerOrderedBonusTarget::HandleTouch(const Collider& other) {
    if (roundController->phase() != TwoPlayerOrderedReactionRoundController::Phase::BonusTarget)
        return;
    if (state_ == State::Started) {
        startTime_ = Now().unixMilliseconds();
        startingPlayer_ = other.object().tag;
        state_ = State::OnePlayerHit;
    } else if (state_ == State::OnePlayerHit && other.object().tag != startingPlayer_) {
        Decide(true);
    }
}

void TwoPlayerOrderedBonusTarget::OnFrame() {
    if (state_ != State::OnePlayerHit || Now().unixMilliseconds() - startTime_ <= millisecondsToJoin)
        return;
    if (mode == Mode::Strict)
        Decide(false);
    else
        state_ = State::Started;
}

void TwoPlayerOrderedBonusTarget::Decide(bool isWon) {
    state_ = State::Done;
    targetHitObserver.Raise(object(), isWon);
}

} // namespace TeamFlow
