/*
 * Plays the nail game for a demo body. Choose picks one of the player's open nails and a way to
 * strike it; Play keeps at it, swapping between lifting and striking, until the nail is decided or
 * its time is over. Without an open nail the body relaxes, and Play asks again on its next call.
 */
#include "games/party/minigames/nailedit/NailedItDemoPlayer.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/SceneObject.h"
#include "games/party/minigames/nailedit/NailsContainer.h"

#include <algorithm>
#include <vector>

namespace Bomblin::NailedIt {

constexpr float secondsOnOneNail = 4.2f;
constexpr float secondsToLift = 1.2f; // before the first blow, so that hands can merge

void NailedItDemoPlayer::Choose() {
    std::vector<Ref<NailBehaviour>> open;
    for (const Ref<NailsContainer>& row : ActiveScene().FindAllInChildren<NailsContainer>()) {
        if (row->playerIndex != playerIndex)
            continue;
        // At a size of 1 the hand goes 0.55 above the nail, beyond the 0.4 from which a swing
        // counts twice by default.
        swing_ = 0.55f * SizeOf(row->nose);
        for (const Ref<NailBehaviour>& nail : row->nails)
            if (nail->state() == NailBehaviour::State::Shown)
                open.push_back(nail);
    }

    nail_ = open.empty() ? Ref<NailBehaviour>() : open[Rng().Below(open.size())];
    // Two hands are not used twice in a row; after a one-handed turn the chance is one in two.
    usesBothHands_ = !usesBothHands_ && Rng().Below(2) == 0;
    isStriking_ = false;
    nextChoice_ = Now().gameSeconds() + secondsOnOneNail;
    // The hand starts lifted, and the first turn is a strike. One hand gets half the time, as it
    // has no merge to wait for.
    nextTurn_ = Now().gameSeconds() + (usesBothHands_ ? secondsToLift : secondsToLift / 2);
}

void NailedItDemoPlayer::Play() {
    if (!nail_ || nail_->IsComplete() || Now().gameSeconds() >= nextChoice_)
        Choose();
    body().Relax();
    if (!nail_)
        return;
    if (Now().gameSeconds() >= nextTurn_) {
        isStriking_ = !isStriking_;
        // With a reaction time of 0.5 s, a stroke lasts between 0.35 and 0.55 s.
        nextTurn_ = Now().gameSeconds() + 0.25f + skill().secondsToReact * Rng().Between(0.2f, 0.6f);
    }

    const glm::vec2 head = nail_->GetColliderTopCenter();
    // Strikes end just above the head, and lifting stops at 1.6 however high the nail stands.
    const glm::vec2 goal(head.x, isStriking_ ? head.y + 0.02f : std::min(head.y + swing_, 1.6f));
    WalkTo(glm::mix(HomeX(), head.x, 0.7f));
    if (usesBothHands_)
        ReachWithBothHands(goal - glm::vec2(0.06f, 0), goal + glm::vec2(0.06f, 0));
    else
        Reach(head.x < HomeX() ? Side::Left : Side::Right, goal);
}

} // namespace Bomblin::NailedIt
