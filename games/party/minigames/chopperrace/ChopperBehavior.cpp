/*
 * Turns a player's movements into flight. Fly gives one upward impulse and sets the pitch and the
 * downwash, Steer turns the chopper by the tilt of the head, and OnPhysicsStep caps the speed and
 * freezes a chopper that has left at the sides or below. They share the body found in OnCreated
 * and the flag isOffScreen_, which is not reset once it is set.
 */
#include "games/party/minigames/chopperrace/ChopperBehavior.h"

#include "engine/core/Rotation.h"
#include "engine/core/Time.h"

#include <algorithm>
#include <cmath>

namespace Bomblin::ChopperRace {

constexpr glm::vec2 up(0, 1);
constexpr float farthestX = 1.95f;
constexpr float puffsAtFullEnergy = 12; // a second

void ChopperBehavior::OnCreated() {
    body = object().Find<RigidBody>();
    audioSource = object().Find<AudioSource>();
}

void ChopperBehavior::StartRotor() const {
    audioSource->SetClip(config->flySfx);
    audioSource->SetLooping(true);
    audioSource->Play();
    if (downwash)
        downwash->Play();
}

void ChopperBehavior::StopRotor() const {
    audioSource->Stop();
    if (downwash)
        downwash->Stop();
}

void ChopperBehavior::Fly(float energy) const {
    if (energy < 0)
        return;
    // Energy 5 plays the clip at its own pitch; below 2.5 and above 15 the pitch no longer
    // changes.
    audioSource->SetPitch(std::clamp(energy / 5, 0.5f, 3.f));
    if (downwash)
        downwash->rate = puffsAtFullEnergy * std::min(energy, 1.f);
    if (isOffScreen_ || body->velocity().y >= config->maximumVelocityY)
        return;

    const float force = std::min(config->maximumImpulseForce, energy * config->crazyMotionEnergyMultiplier);
    const float tiltedShare = config->enableHeadTilt ? config->directionContribution : 0;
    // With a share of 1 and a tilt of 30 degrees to the left, the impulse is about (-0.5, 1.87)
    // times the force.
    body->AddImpulse(force * (up + tiltedShare * glm::vec2(transform().up())));
}

// Degrees a second, counter-clockwise.
float ChopperBehavior::TurnRate(glm::vec2 chestToNose) const {
    const float tilt = 90 * config->tiltHeadRotationCurve(std::abs(SignedAngle(up, chestToNose)) / 90);
    const float rate = std::clamp((tilt - config->headTiltStartRotateAngle) * config->headTiltRotateSpeed,
        0.f, config->maxHeadTiltRotationAngle);
    return chestToNose.x <= 0 ? rate : -rate;
}

void ChopperBehavior::Steer(glm::vec2 chestToNose) const {
    const float rate = TurnRate(chestToNose);
    const float tilt = SignedAngle(up, glm::vec2(transform().up()));
    const bool isAtItsLimit = std::abs(tilt) >= config->maxTiltAngle;
    if (isAtItsLimit)
        body->SetAngularVelocity(0);
    // At the limit only a turn back is let through; blocking both directions would leave the
    // chopper stuck there.
    if (rate != 0 && !(isAtItsLimit && (rate > 0) == (tilt > 0)))
        transform().SetAngle(tilt + rate * config->rotationInputMultiplier * Time::physicsStepSeconds);
}

void ChopperBehavior::OnPhysicsStep() {
    const glm::vec2 position = transform().position();
    if (position.y < 0 || std::abs(position.x) >= farthestX) {
        isOffScreen_ = true;
        body->Stop();
        // Without this, gravity would set the stopped chopper moving again.
        body->gravityScale = 0;
        return;
    }

    const float speedLimit = 1.1f * config->maximumVelocityY;
    const float speed = glm::length(body->velocity());
    if (speed > speedLimit)
        body->SetVelocity(body->velocity() * (speedLimit / speed));
}

} // namespace Bomblin::ChopperRace
