#pragma once

#include <cstdint>

// How good a player is at online pong.
struct EloRatingRecord {
    float rating = 0;
    float maximumRating = 0;
    std::int32_t numberOfPlayedGames = 0;

    bool operator==(const EloRatingRecord&) const = default;
};
