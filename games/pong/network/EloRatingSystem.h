#pragma once

#include "backend/EloRatingRecord.h"

namespace VidirIror {

// How a match moves a rating.
namespace EloRatingSystem {

enum class GameResult { Won, Lost };

EloRatingRecord CreateNewRecord();
float ComputeWinningProbability(float playerRating, float opponentRating);
float ComputeKFactor(const EloRatingRecord& player); // the most that one match can move it
void UpdateRecordWithGameResult(
    EloRatingRecord& playerRecord, float opponentRating, GameResult playerGameResult);

// The gap at which the stronger player's chance is that much more than one half.
float ComputeRatingDifferenceForWinningProbabilityDifference(float winningProbabilityDifference);

} // namespace EloRatingSystem

} // namespace VidirIror
