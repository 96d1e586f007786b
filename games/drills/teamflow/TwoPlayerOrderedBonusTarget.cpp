/*
 * Turns touches by two differently tagged colliders into one shared hit. Collider events reach
 * HandleTouch, where the first touch opens a short window and a touch with another tag wins the
 * target. OnFrame closes that window when nobody joins. Both paths work on state_, and once it is
 * Done neither acts again, so the outcome is raised a single time.
 */
#include "games/drills/teamflow/TwoPlayerOrderedBonusTarget.h"

#include "engine/core/Time.h"
#include "engine/physics/Collider.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/ui/Look.h"
#include "games/drills/targets/HittableTarget.h"
#include "games/drills/teamflow/TwoPlayerOrderedReactionRoundController.h"

namespace TeamFlow {

// OnFrame still waits at exactly this age: after a first touch at 1000 ms, a frame at 1750 keeps
// the window open and one at 1751 closes it.
constexpr std::int64_t millisecondsToJoin = 750;

void TwoPlayerOrderedBonusTarget::OnCreated() {
    object().Find<Collider>()->triggerStayed.Subscribe(
        *this, [this](const Ref<Collider>& other) { HandleTouch(*other); });
}

// Without a round controller the target is never due, so touches are ignored.
bool TwoPlayerOrderedBonusTarget::IsDue() const {
    return roundController
        && roundController->phase() == TwoPlayerOrderedReactionRoundController::Phase::BonusTarget;
}

void TwoPlayerOrderedBonusTarget::ShowWhetherItIsDue() const {
    const Ref<HittableTarget> target = object().Find<HittableTarget>();
    if (!isDarkUntilDue || !target || !target->backgroundImage || !target->twoPlayerBonusImage)
        return;
    const Color lit = target->twoPlayerBonusColor;
    // Background and picture swap the same two colours, so the picture stays visible in both
    // conditions.
    target->backgroundImage->look.color = IsDue() ? lit : Look::ink;
    target->twoPlayerBonusImage->Find<SpriteRenderer>()->color = IsDue() ? Look::ink : lit;
}

void TwoPlayerOrderedBonusTarget::HandleTouch(const Collider& other) {
    if (!IsDue())
        return;
    if (state_ == State::Started) {
        startTime_ = Now().unixMilliseconds();
        // The tag is what tells the players apart: further touches with this tag change nothing
        // and don't restart the window.
        startingPlayer_ = other.object().tag;
        state_ = State::OnePlayerHit;
    } else if (state_ == State::OnePlayerHit && other.object().tag != startingPlayer_) {
        Decide(true);
    }
}

void TwoPlayerOrderedBonusTarget::OnFrame() {
    ShowWhetherItIsDue();
    if (state_ != State::OnePlayerHit || Now().unixMilliseconds() - startTime_ <= millisecondsToJoin)
        return;
    if (mode == Mode::Strict)
        Decide(false);
    else
        state_ = State::Started;
}

void TwoPlayerOrderedBonusTarget::Decide(bool isWon) {
    // Done is set before the event goes out, so a touch that arrives while listeners run can't
    // decide the target again.
    state_ = State::Done;
    targetHitObserver.Raise(object(), isWon);
}

} // namespace TeamFlow
