#pragma once

namespace Bomblin::SlapFish {

struct SlapFishGameConfig {
    // Seconds
    int gameDuration = 60;
    float spawnInterval = 5; // between two fish of one player
    float stunDuration = 3;

    float initialVelocity = 2;         // upwards
    float initialVelocityDelta = 0.2f; // more or less
    float fishRotationSpeed = 40;      // degrees a second
    float fishTimeSlowScale = 0.25f;   // of gravity, once a fish is out of its barrel
    float minimumTotalImpulseToTriggerAttackingState = 0.1f;

    float pointsForFishSlap = 10;
    float stunnedMultiplier = 0.5f;
    int pointsForHitByFish = -20;
};

} // namespace Bomblin::SlapFish
