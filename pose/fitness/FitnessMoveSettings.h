#pragma once

#include <optional>

// How movements are told from noise. By default every frame counts, whether or not it has a new pose.
struct FitnessMoveSettings {
    bool takesEachPoseOnce = false;
    double longestStandstill = 0; // seconds for which a movement may seem to stand still before it has ended
    std::optional<double> longestHangTime = {}; // seconds from a jump's way up to its way down

    // For cameras and machines that are slower than the screen. A pose then lasts for several frames, and
    // positions are whole pixels, so a slow move seems to stand still between two of them. People who rise
    // from a landing, stand, and crouch for the next jump have not jumped in between.
    static constexpr FitnessMoveSettings ForPlayers() {
        return {.takesEachPoseOnce = true, .longestStandstill = 0.12, .longestHangTime = 0.3};
    }
};
