#pragma once

namespace Bomblin::CopyCat {

struct CopyCatGameConfig {
    int gameDuration = 60;        // seconds
    bool endGameByRounds = false; // instead: when somebody has won most of
    int bestOfNRounds = 5;        // so many
    bool endGameWhenPosesExhausted = false;

    // Nobody gets less than this percentage, give or take so many.
    int minimumPoseMatchScore = 60;
    int minimumPoseMatchScoreBoostRange = 5;
};

} // namespace Bomblin::CopyCat
