#pragma once

#include "engine/audio/AudioClip.h"
#include "engine/motion/Curve.h"

#include <memory>

namespace Bomblin::ChopperRace {

struct ChopperRaceGameConfig {
    int numberOfPlayers = 2;
    float gravity = 0.06f; // as a share of the usual

    // Lift
    float crazyMotionEnergyMultiplier = 0.05f; // impulse for an energy of 1
    float maximumImpulseForce = 0.05f;
    float attributeVelocityTick = 0.1f; // seconds between impulses, and for which an energy holds
    float maximumVelocityY = 0.25f;     // from which on there is no more lift
    bool evensOutSlowCameras = false;   // their poses lie further apart, which then neither helps nor harms

    // Steering, in degrees
    bool enableHeadTilt = false;
    float directionContribution = 0.2f;                              // of the chopper's own up to the lift
    Curve tiltHeadRotationCurve = Curve::Straight({{0, 0}, {1, 1}}); // both in right angles
    float headTiltStartRotateAngle = 10;
    float headTiltRotateSpeed = 1;       // a second, for each degree of the head beyond that
    float maxHeadTiltRotationAngle = 25; // a second
    float rotationInputMultiplier = 1;
    float maxTiltAngle = 30;

    std::shared_ptr<AudioClip> flySfx;
    std::shared_ptr<AudioClip> backgroundAudio;
};

} // namespace Bomblin::ChopperRace
