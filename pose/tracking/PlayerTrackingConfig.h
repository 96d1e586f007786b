#pragma once

enum class PlayerTrackingStrategy {
    PositionAndIdealFullBodyScale,
    PositionAndIdealHalfBodyScale,
    AlwaysLargest,
    IdealHalfBodyScale,
    IdealFullBodyScale,
};

// How the manager of a scene tells its players from bystanders.
struct PlayerTrackingConfig {
    PlayerTrackingStrategy strategy = PlayerTrackingStrategy::PositionAndIdealFullBodyScale;
    float consistencyRateForPositionAndScale = 0; // what it counts to continue the player's last pose

    // Players are numbered from left to right at every moment: who changes sides plays for that side. For
    // games with a half for each.
    bool goesBySide = false;
};
