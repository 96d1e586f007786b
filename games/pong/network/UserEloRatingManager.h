#pragma once

#include "games/pong/network/EloRatingSystem.h"

#include <optional>

namespace VidirIror {

// The local player's rating, which is kept with the user, and the opponent's for the present match.
class UserEloRatingManager {
public:
    EloRatingRecord GetPlayerRecord() const; // a new one until a match was rated
    float GetPlayerRating() const { return GetPlayerRecord().rating; }

    std::optional<float> GetOpponentRating() const { return opponentRating_; }
    void SetOpponentRating(float opponentRating); // one that is no finite number is ignored

    void SetPlayerGameResult(EloRatingSystem::GameResult gameResult);

private:
    std::optional<float> opponentRating_;
};

} // namespace VidirIror
