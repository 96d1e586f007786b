/*
 * Computes Elo ratings: the gap between two ratings gives an expected score, and the actual score
 * less the expected one, times a K factor, moves the rating. An update changes only the record
 * passed to it, so each player needs a call of their own.
 */
#include "games/pong/network/EloRatingSystem.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace VidirIror::EloRatingSystem {

static constexpr float firstRating = 400;
static constexpr float gapForTenfoldOdds = 400;
static constexpr int gamesOfANewcomer = 30;
static constexpr float ratingOfAMaster = 2400;
static constexpr float largestDifference = 0.4999f; // no gap makes a win certain

EloRatingRecord CreateNewRecord() { return {firstRating, firstRating, 0}; }

float ComputeWinningProbability(float playerRating, float opponentRating) {
    // A lead of 400 gives 1 / (1 + 0.1), about 0.91; equal ratings give 0.5.
    return 1 / (1 + std::pow(10.0f, (opponentRating - playerRating) / gapForTenfoldOdds));
}

float ComputeKFactor(const EloRatingRecord& player) {
    if (player.numberOfPlayedGames < gamesOfANewcomer)
        return 40;
    // The highest rating ever reached decides, so a player who falls back below 2400 keeps the 10.
    return player.maximumRating < ratingOfAMaster ? 20 : 10;
}

static float ScoreOf(GameResult result) {
    switch (result) {
    case GameResult::Won:
        return 1;
    case GameResult::Lost:
        return 0;
    }
    throw std::logic_error("This result has no score");
}

void UpdateRecordWithGameResult(
    EloRatingRecord& playerRecord, float opponentRating, GameResult playerGameResult) {
    const float result = ScoreOf(playerGameResult);
    const float expected = ComputeWinningProbability(playerRecord.rating, opponentRating);
    // K is read before the count goes up, so the 30th game still uses 40: a win between equals
    // adds 40 * 0.5 = 20.
    playerRecord.rating += ComputeKFactor(playerRecord) * (result - expected);
    playerRecord.maximumRating = std::max(playerRecord.rating, playerRecord.maximumRating);
    ++playerRecord.numberOfPlayedGames;
}

float ComputeRatingDifferenceForWinningProbabilityDifference(float winningProbabilityDifference) {
    // The cap keeps this near 0.0001 at the least, so the division stays finite. A difference of
    // 0.1 gives 0.4 and a gap of 400 * log10(1.5), about 70.
    const float weakerChance = 0.5f - std::min(winningProbabilityDifference, largestDifference);
    return gapForTenfoldOdds * std::log10(1 / weakerChance - 1);
}

} // namespace VidirIror::EloRatingSystem
