/*
 * Takes a burr through three states: homing on a point of one player, sticking there, and flying
 * off once it is shaken loose. HandleTouch decides whether a touched node can hold the burr, and
 * StickTo then welds it to a body that follows that node. While it sticks, physics steps gather
 * the strongest force in the weld, and the next pose hands it to the shake detector, whose answer
 * leads to LetGo. In flight the burr may stick to the opponent and go through the same again.
 */
#include "games/party/minigames/shakeitoff/StickyAttacker.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Names.h"
#include "engine/core/Random.h"
#include "engine/core/Rounding.h"
#include "engine/core/Time.h"
#include "engine/physics/Physics.h"
#include "foundation/Logger.h"
#include "games/party/art/Effects.h"
#include "games/party/core/Players.h"
#include "games/party/kit/Bodies.h"
#include "pose/body/PlayerPose.h"

#include <fmt/format.h>

#include <algorithm>
#include <string_view>
#include <vector>

namespace Bomblin::ShakeItOff {

using enum StickyAttackerState;

// While homing, the speed is such that the rest of the way takes this long: 0.2 units away gives 2
// units a second. PoseDetected sets it anew with each pose, so the burr keeps up with a moving
// player.
constexpr float homingSeconds = 0.1f;
constexpr float spinSpeed = 600; // degrees a second
constexpr float lowestY = -1;

void StickyAttacker::OnCreated() {
    body_ = object().Find<RigidBody>();
    circle_ = object().Find<CircleCollider>();
    // The full radius is kept because Resize takes shares of it. Shares of the current radius
    // would multiply from flight to flight.
    radius_ = circle_ ? circle_->radius() : 0;
    body_->triggerEntered.Subscribe(
        *this, [this](const Ref<Collider>& other) { HandleTouch(other->object()); });
}

void StickyAttacker::OnFrame() {
    if (state_ != DetachedFromInitialTarget)
        return;
    if (picture)
        picture->transform().SetLocalAngle(
            picture->transform().localAngle() + spinSpeed * Now().frameSeconds());
    if (transform().position().y < lowestY)
        object().Destroy();
}

// ---- Sticking ----------------------------------------------------------------------------------------

void StickyAttacker::HandleTouch(SceneObject& other) {
    const Ref<CustomLabel> labels = other.Find<CustomLabel>();
    // Without the last check, a further touch on a burr that is already marked could raise
    // leftInitialTarget twice.
    if (!labels || state_ == AttachedToTarget || IsMarkedAsDestroyed())
        return;

    if (labels->HasLabel(NodeKey::Occupied)) {
        if (state_ == MovingToInitialTarget) {
            object().Destroy();
            leftInitialTarget.Raise();
        }
    } else if (state_ == MovingToInitialTarget) {
        if (labels->HasLabel(config_.nodeLabel) && labels->HasLabel(PlayerKey(config_.playerIndex)))
            StickTo(other);
    } else if (const std::optional<NodeKey> key = SecondaryTargetAmong(*labels)) {
        // The index changes first, so that the lost points go to the player who was hit and the
        // next poses are read from that player.
        config_.playerIndex = OpponentOf(config_.playerIndex);
        config_.nodeLabel = *key;
        jointCreatedListener.Raise(
            {config_.playerIndex, pointsForGettingHitFromDetached, transform().position()});
        StickTo(other);
    }
}

// A burr cannot return to the player who last shook it off. If several labels match, the first in
// the order of the set wins.
std::optional<NodeKey> StickyAttacker::SecondaryTargetAmong(const CustomLabel& labels) const {
    if (labels.HasLabel(PlayerKey(config_.playerIndex)))
        return std::nullopt;
    std::vector<std::string_view> names;
    for (const NodeKey key : config_.allowedSecondaryTargets) {
        if (labels.HasLabel(key))
            return key;
        names.push_back(NameOf(key));
    }
    Logger::Log(fmt::format(
        "No element found in other game object labels that matches one from {}", fmt::join(names, ", ")));
    return std::nullopt;
}

// While it sticks it has no weight, which would count as a shake of somebody far away.
void StickyAttacker::StickTo(SceneObject& node) {
    state_ = AttachedToTarget;
    timeInitiallyStuck_ = Now().gameSeconds();
    poseNode_ = node;
    // Until LetGo takes this label away, another burr that is homing is destroyed when it touches
    // the node.
    node.Find<CustomLabel>()->AddLabel(NodeKey::Occupied);
    strongestForce_ = {};
    shakeDetector_.ResetState();
    shakeDetector_.alwaysThrowsAtOpponent = gameConfig->alwaysThrowsAtOpponent;
    shakeDetector_.isHardNode = std::ranges::count(gameConfig->hardNodeKeys, config_.nodeLabel) > 0;

    SceneObject& follower = AddObjectAt(ActiveScene(), "BurrHolder", node.transform().position());
    RigidBody& holder = AddBody(follower, 1, 0);
    // Forces do not move a kinematic body, so the weld has to bear the pull of the burr instead of
    // dragging the holder along.
    holder.type = BodyType::Kinematic;
    poseNodeFollower_ = follower.Add<NodeChaser>([&](NodeChaser& chaser) { chaser.inputNode = node; });
    body_->Stop();
    body_->gravityScale = 0;
    Resize(1);
    fixedJoint_ = object().Add<WeldJoint>([&](WeldJoint& joint) { joint.connectedBody = holder; });

    if (trail)
        trail->Stop();
    if (picture) {
        picture->transform().SetLocalAngle(Rng().Between(-15, 15));
        PopIn(picture);
    }
    PlaySoundAt(transform().position(), jointCreatedAudioClip);
}

// ---- Letting go --------------------------------------------------------------------------------------

// A jolt fades within a few steps, and the next pose may come later.
void StickyAttacker::OnPhysicsStep() { NoteForce(); }

void StickyAttacker::NoteForce() {
    if (state_ != AttachedToTarget)
        return;
    const glm::vec2 force = fixedJoint_->reactionForce();
    if (glm::length(force) > glm::length(strongestForce_))
        strongestForce_ = force;
}

void StickyAttacker::PoseDetected(const PoseDetection& poseDetection) {
    const PlayerPose* player = poseDetection.GetPlayerPose(config_.playerIndex);
    if (state_ == MovingToInitialTarget && initialTarget)
        body_->SetVelocity((initialTarget->transform().position() - transform().position()) / homingSeconds);
    if (state_ != AttachedToTarget || !player)
        return;

    NoteForce();
    // Taking the force also clears it, so a jolt counts for one pose only.
    const bool hasBegun =
        shakeDetector_.UpdateState(*player, std::exchange(strongestForce_, {}), body_->velocity());
    if (hasBegun && eyesAnimator)
        eyesAnimator->SetTrigger("isShaking");
    if (const auto velocity = shakeDetector_.BreakJointWithVelocity(config_.playerIndex, player->frameTime))
        LetGo(*velocity);
}

void StickyAttacker::Resize(float share) const {
    if (circle_)
        circle_->SetRadius(share * radius_);
}

// Between any two players, a burr flies to where it would be between two adults, as the sizes of both have
// it. So it is as likely to hit.
glm::vec2 StickyAttacker::AimedAtOpponent(glm::vec2 velocity) const {
    constexpr float secondsOfFlight = 0.6f;
    // The distance fallen in that time, as half of gravity times the time squared: with
    // gravityInFlight at 1 it is 0.18 times gravity.
    const glm::vec2 fall =
        0.5f * gravityInFlight * secondsOfFlight * secondsOfFlight * Physics::Current().gravity();
    const glm::vec2 start = transform().position();
    const glm::vec2 end = AdultsPlace(noses[config_.playerIndex], start) + velocity * secondsOfFlight + fall;
    // Solves start + velocity * time + fall = end for the velocity. If neither conversion moves
    // its point, the velocity comes out as it went in.
    return (PlaceFor(noses[OpponentOf(config_.playerIndex)], end) - start - fall) / secondsOfFlight;
}

// By which a burr shrinks in flight, or it would hit a small opponent more often than a large one.
float StickyAttacker::RelativeSizeOfOpponent() const {
    return SizeOf(noses[OpponentOf(config_.playerIndex)]) / SizeOf(noses[config_.playerIndex]);
}

void StickyAttacker::LetGo(glm::vec2 velocity) {
    state_ = DetachedFromInitialTarget;
    fixedJoint_->SetEnabled(false);
    fixedJoint_->Destroy();
    poseNodeFollower_->object().Destroy();
    poseNode_->Find<CustomLabel>()->RemoveLabel(NodeKey::Occupied);
    body_->gravityScale = gravityInFlight;
    // With radiusInFlight at 1 and an opponent half as large, the circle flies with half its
    // radius, until StickTo restores it.
    Resize(radiusInFlight * RelativeSizeOfOpponent());
    body_->SetVelocity(AimedAtOpponent(velocity));

    if (trail)
        trail->Play();
    Burst(transform().position());
    PlaySoundAt(transform().position(), jointBrokenAudioClip);

    // The flag must be read before it is set below. A first removal after 3.4 seconds earns 10 - 3
    // = 7 points, and a second one after 7 seconds earns 0 rather than -2.
    const int fullPoints = isDetachedFromInitialTarget_ ? pointsForSecondaryRemoval : pointsForInitialRemoval;
    const int points = std::max(0, fullPoints - RoundHalfToEven(Now().gameSeconds() - timeInitiallyStuck_));
    // The second letting go must not raise this, since the spawner has already taken back the node
    // and the template.
    if (!isDetachedFromInitialTarget_)
        leftInitialTarget.Raise();
    isDetachedFromInitialTarget_ = true;
    jointBrokenListener.Raise({config_.playerIndex, points, transform().position()});
}

} // namespace Bomblin::ShakeItOff
