#pragma once

#include "gameframework/kit/body/CustomLabel.h"

#include <vector>

namespace Bomblin::RocketWrangler {

// Each minimum holds at the start of the game, each maximum at its end. Times are seconds.
struct RocketWranglerGameConfig {
    using NodeKey = CustomLabel::Key;

    int gameDuration = 45;
    int numberOfLives = 5;
    float rocketVelocityMinimum = 0.35f;
    float rocketVelocityMaximum = 0.5f;
    float missileSpawnIntervalMinimum = 3; // and for how long a rocket hunts
    float missileSpawnIntervalMaximum = 5;
    float cannonFireDuration = 0.75f;
    float cannonLaunchSpeedMultiplier = 1; // the impulse of the launch

    std::vector<NodeKey> normalNodeKeys {
        NodeKey::RightWrist, NodeKey::LeftWrist, NodeKey::RightKnee, NodeKey::LeftKnee};
    std::vector<NodeKey> hardNodeKeys {NodeKey::Nose, NodeKey::Chest, NodeKey::LeftShoulder,
        NodeKey::RightShoulder, NodeKey::RightEar, NodeKey::LeftEar};
};

} // namespace Bomblin::RocketWrangler
