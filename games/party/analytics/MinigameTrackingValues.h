#pragma once

#include "engine/storage/Json.h"
#include "foundation/catalogue/GameId.h"

#include <vector>

class PoseDetection;

namespace Bomblin {

// How well the players of one minigame were seen, and how it ended.
class MinigameTrackingValues {
public:
    explicit MinigameTrackingValues(GameId gameId);

    void Count(const PoseDetection& detection);
    void End(bool isEndedByStopButton, int player1Score, int player2Score);
    Json analyticsProperties() const;

private:
    // Of a detection that has both players.
    struct GamePlayPoseData {
        int poseCount = 0;
        float pixelsPerInch = 0; // their mean
        bool areHeadsDetected = false;
        bool areChestsDetected = false;
        bool areHipsDetected = false;
    };

    template <class Measure> float MeanOverPoses(Measure measure) const;

    GameId gameId_;
    double startTime_; // in real seconds
    int totalFrames_ = 0;
    int detectedFrames_ = 0;
    int detectedFramesWithTwoPlayers_ = 0;
    int detectedFramesWithMoreThanTwoPlayers_ = 0;
    std::vector<GamePlayPoseData> poses_;

    float gameDuration_ = 0;
    bool isEndedByStopButton_ = false;
    int player1Score_ = 0;
    int player2Score_ = 0;
};

} // namespace Bomblin
