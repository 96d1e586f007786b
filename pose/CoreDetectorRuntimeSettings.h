#pragma once

#include "engine/scene/Ref.h"
#include "pose/fitness/FitnessMoveSettings.h"
#include "pose/fitness/FitnessMoveType.h"
#include "pose/tracking/PlayerTrackingConfig.h"

#include <glm/glm.hpp>

#include <optional>
#include <vector>

class ConfigurableBool;
class CvDetector;

// What is looked for, and what of it the debug frame shows. May change between any two frames.
struct CoreDetectorRuntimeSettings {
    bool detectPose = true;
    bool detectFitnessMove = false;
    bool detectBall = false;
    bool detectDribble = false;
    bool detectLeftHandPose = false;
    bool detectRightHandPose = false;

    int numOfPlayers = 1;
    std::vector<glm::vec2> playerPositions; // as shares of the frame; read when numOfPlayers changes
    std::optional<PlayerTrackingConfig> trackingConfig;
    FitnessMoveType fitnessMoveType = FitnessMoveType::WalkWithArmSwing;
    FitnessMoveSettings fitnessMoveSettings; // for moves that are looked for from now on

    // The debug frame takes the place of the camera's picture.
    std::shared_ptr<ConfigurableBool> showDebugFrame;
    bool renderBasicDebugInfo = false;
    bool renderPoseDebugInfo = true;
    bool renderHandIndicator = false;
    bool renderShoeIndicator = false;
    bool renderHeadIndicator = false;
    bool renderBodyIndicator = false;
    bool renderRawBox = false;
    bool renderExtBox = false;
    bool renderEstBox = false;
    bool renderFitnessDebugInfo = false;
    bool renderBallDebugInfo = false;
    bool renderDribbleDebugInfo = false;
    bool renderHandPoseDebugInfo = false;
    std::vector<Ref<CvDetector>> subDetectors;

    bool ShouldRenderDebugFrame() const;
};
