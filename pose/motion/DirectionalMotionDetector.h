#pragma once

#include "engine/async/Event.h"
#include "engine/scene/Ref.h"
#include "pose/CvDetector.h"
#include "pose/body/NodeHistoryItem.h"
#include "pose/common/History.h"

#include <glm/glm.hpp>

class CvDetectionManager;
class PoseDetection;

struct DirectionalMotionDetection {
    bool hasEnoughMotion = false;
    int continuousDetectionId = 0; // the same as long as it goes on
    double projectionInInches = 0; // along the direction
    glm::vec2 startPt {0};         // in pixels of the frame
    glm::vec2 endPt {0};
};

// Tells when a part of the body is moved far enough in one direction: a stroke, a kick.
class DirectionalMotionDetector : public CvDetector {
public:
    Event<DirectionalMotionDetection> captureDetection; // with every pose detection

    // Set by the scene
    Ref<CvDetectionManager> cvDetectionManager;
    int playerIndex = 0;
    int nodeIndex = 0;
    glm::vec2 direction {1, 0}; // in the frame, whose rows grow downwards; any length
    double validTimeWindow = 1; // seconds that the motion may take
    double moveLengthThresholdInInches = 5;
    glm::vec2 debugDrawOrigin {0};
    double debugDrawLengthScaler = 0.4;

    void SetMoveLengthThreshold(double inches) { moveLengthThresholdInInches = inches; }

    void DrawOnDebugFrame(cv::Mat& frame) override;

protected:
    void OnStart() override;

private:
    void UpdateNodeHistory(const PoseDetection& detection);
    void DetectMotion();

    History<NodeHistoryItem> nodeHistory_ {0};
    int curContinuousDetectionId_ = 0;
    bool lastHasEnoughMotion_ = false;
    double lastMaxProjectionForDebugging_ = 0; // pixels
};
