#pragma once

#include "gameframework/kit/body/CustomLabel.h"

#include <vector>

namespace Bomblin::ShakeItOff {

using NodeKey = CustomLabel::Key;

struct ShakeItOffGameConfig {
    // Seconds
    int gameDuration = 45;
    float spawnIntervalMinimum = 2; // at the start
    float spawnIntervalMaximum = 5; // at the end

    int numberOfPlayers = 2; // whose scores are shown

    // Also a burr that was never shaken that way: else it flies to the right.
    bool alwaysThrowsAtOpponent = false;

    std::vector<NodeKey> normalNodeKeys {NodeKey::RightWrist, NodeKey::LeftWrist, NodeKey::RightElbow,
        NodeKey::LeftElbow, NodeKey::RightKnee, NodeKey::LeftKnee};
    std::vector<NodeKey> hardNodeKeys {NodeKey::Nose, NodeKey::Chest, NodeKey::LeftShoulder,
        NodeKey::RightShoulder, NodeKey::RightEar, NodeKey::LeftEar}; // to shake, so less of it is asked
};

} // namespace Bomblin::ShakeItOff
