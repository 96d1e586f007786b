/*
 * Decides when two hammers count as held together, with a waiting state on the way in and on the
 * way out, so that a short touch or a short gap changes nothing. Touches from the collider drive
 * the states through HandleStay and HandleExit, and OnPhysicsStep ends the wait after a parting.
 * Each hammer runs this for itself and tells its owner by the two events.
 */
#include "games/party/minigames/nailedit/SingleHammerBehaviour.h"

#include "engine/core/PhysicsTime.h"

#include <cmath>

namespace Bomblin::NailedIt {

void SingleHammerBehaviour::OnStart() {
    collider->triggerStayed.Subscribe(*this, [this](const Ref<Collider>& other) {
        if (const auto partner = PartnerOf(other))
            HandleStay(*partner);
    });
    collider->triggerExited.Subscribe(*this, [this](const Ref<Collider>& other) {
        if (PartnerOf(other))
            HandleExit();
    });
}

Ref<PlayerHandColliderWithVelocity> SingleHammerBehaviour::PartnerOf(const Ref<Collider>& other) const {
    // An empty result makes both subscribers ignore the touch, so nails and the like do not
    // disturb the states.
    if (!other || other->object().tag != object().tag)
        return {};
    return other->object().Find<PlayerHandColliderWithVelocity>();
}

void SingleHammerBehaviour::Enter(State state) {
    state_ = state;
    // Every change restarts the clock, so a wait that was broken off counts for nothing in the
    // next one.
    stateStart_ = Now().physicsSeconds();
}

bool SingleHammerBehaviour::HasBeenInStateFor(float seconds) const {
    return HasPhysicsRunFor(seconds, stateStart_);
}

void SingleHammerBehaviour::CancelPendingMerge() {
    // The state changes before the event, so listeners already find a single hammer. This serves a
    // wait that is given up as well as a merge that ends.
    Enter(State::Single);
    onCancelMerge.Raise();
}

void SingleHammerBehaviour::HandleStay(const PlayerHandColliderWithVelocity& partner) {
    if (state_ == State::WaitingForThresholdToUnmerge) {
        // No event here: the merge was never reported as ended.
        Enter(State::Merged);
    } else if (state_ == State::Single) {
        Enter(State::WaitingForThresholdToMerge);
    } else if (state_ == State::WaitingForThresholdToMerge) {
        // Only the difference counts: at 2 up and 2 up it is 0 and they may merge, at 1.5 up and 1
        // down it is 2.5. It is checked before the time, so a fast pass cannot merge on its last
        // step.
        if (std::abs(partner.velocityY() - velocityY()) >= config->velocityDifferenceToPreventMerge) {
            CancelPendingMerge(); // they only pass each other
        } else if (HasBeenInStateFor(config->timeToStayToBeginHammerMerge)) {
            Enter(State::Merged);
            onBeginMerge.Raise();
        }
    }
}

void SingleHammerBehaviour::HandleExit() {
    if (state_ == State::Merged)
        Enter(State::WaitingForThresholdToUnmerge);
    else if (state_ == State::WaitingForThresholdToMerge)
        CancelPendingMerge();
}

void SingleHammerBehaviour::OnPhysicsStep() {
    // Keeps the record of the highest point, which the next hit reports.
    SwungHammer::OnPhysicsStep();
    // Checked here because no touch arrives while the hammers are apart.
    if (state_ == State::WaitingForThresholdToUnmerge && HasBeenInStateFor(config->timeSeparatedToEndMerge))
        CancelPendingMerge();
}

} // namespace Bomblin::NailedIt
