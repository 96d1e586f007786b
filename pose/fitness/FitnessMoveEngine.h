#pragma once

#include "engine/async/Event.h"
#include "pose/fitness/FitnessMoveAnalyzer.h"
#include "pose/fitness/FitnessMoveDetection.h"

class PlayerPose;

// Counts how often one player does one move. For the main thread.
class FitnessMoveEngine {
public:
    FitnessMoveEngine(FitnessMoveType targetType, int playerIndex, FitnessMoveSettings settings = {});

    FitnessMoveType targetType() const { return targetType_; }

    Event<FitnessMoveDetection> captureDetection;

    // Every frame, with the player's newest pose, or none.
    void Process(double frameTime, const PlayerPose* lastPlayerPose);

    void DrawOnDebugFrame(cv::Mat& debugFrame) const;
    std::vector<std::string> DebugLines() const;

private:
    FitnessMoveType targetType_;
    int playerIndex_;
    bool takesEachPoseOnce_;
    FitnessMoveAnalyzer analyzer_;
    double lastAnalyzedPoseFrameTime_ = -1;
};
