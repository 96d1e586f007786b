#pragma once

#include "engine/audio/AudioClip.h"

#include <memory>

namespace Bomblin {

// What all minigames of a match have in common.
struct BestOfNMetagameConfig {
    int defaultGameDuration = 30; // seconds, of those that have no duration of their own
    std::shared_ptr<AudioClip> endMinigameSound;
};

} // namespace Bomblin
