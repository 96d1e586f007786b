#pragma once

#include "engine/audio/AudioClip.h"

#include <memory>

namespace Bomblin::DerivoduVevuv {

enum class QuadrantSelectionCriteria {
    MinimumCurrentContents,
    MinimumAllTimeContents,
    WeightedAllTimeContents
};

// Times are seconds.
struct HolePatcherGameConfig {
    int gameDuration = 60;
    int numberOfPlayers = 2;             // at most
    float flowRateMultiplier = 3;        // points a second that an open crack costs
    float poseColliderExpiryTime = 0.5f; // for which a hand stays where it was last seen

    int maximumCracksPerPlayer = 4;
    float spawnIntervalAtStart = 3.5f;
    float spawnIntervalAtEnd = 0.75f;
    float targetRadius = 0.13f; // the scale of a crack
    QuadrantSelectionCriteria quadrantSelectionCriteria = QuadrantSelectionCriteria::MinimumCurrentContents;
    float quadrantHorizontalMargin = 0.2f; // to both sides of the lines between quadrants
    float quadrantVerticalMargin = 0.2f;

    std::shared_ptr<AudioClip> backgroundAudio;
};

} // namespace Bomblin::DerivoduVevuv
