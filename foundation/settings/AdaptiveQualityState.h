#pragma once

// How far a game's graphics have been turned down, and how sure that is.
struct AdaptiveQualityState {
    int index = 0;
    int numberOfSamplesToIncrease = 0;
    int numberOfSamplesToDecrease = 0;

    bool operator==(const AdaptiveQualityState&) const = default;
};
