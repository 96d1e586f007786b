#pragma once

#include "engine/async/Event.h"
#include "engine/scene/Ref.h"
#include "pose/CvDetector.h"
#include "pose/body/Pose.h"
#include "pose/common/History.h"

#include <glm/glm.hpp>

class CvDetectionManager;
class PoseDetection;

struct CrazyMotionDetection {
    float curEnergy = 0; // 1: the body moves as much as its reference sizes say
    float avgEnergy = 0; // lately
    int xReps = 0;       // turns since the last detection
    int yReps = 0;
};

// Measures how wildly a player moves.
class CrazyMotionDetector : public CvDetector {
public:
    struct NodeConfig {
        int nodeIndex = 0;
        float largeMotionReferenceSizeInInches = 0;          // from pose to pose; has to be set
        float directionChangeReferenceThresholdInInches = 2; // the way after which a turn counts
    };

    Event<CrazyMotionDetection> captureDetection; // with every pose

    // Set by the scene
    Ref<CvDetectionManager> cvDetectionManager;
    int playerIndex = 0;
    std::vector<NodeConfig> nodeConfigs;
    double validTimeWindow = 0.5;         // seconds in which a node may have been seen before
    double energyHistoryTimeWindow = 0.5; // seconds that the average counts
    glm::vec2 debugDrawOrigin {0};
    float debugDrawLengthScaler = 50;

    // For trying out games without moving.
    bool triggerAutoEvent = false;
    float autoEventInterval = 0; // seconds

    void ResetHistory();

    // Adds to the way in one direction. True if a long one towards larger values has just ended.
    static bool UpdateAccumulatedChangeAndAnnounceRep(float& accumulated, float change, float threshold);

    void DrawOnDebugFrame(cv::Mat& frame) override;

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void HandlePoseDetection(const PoseDetection& detection);
    void DetectMotion();
    std::optional<cv::Point2d> PreviousPosition(int nodeIndex) const;

    History<std::shared_ptr<Pose>> poseHistory_ {0};
    History<float> energyHistory_ {0};
    std::array<glm::vec2, Pose::nodeNumber> accumulatedChangeByNodeIndex_ {}; // inches
    float lastAutoEventTime_ = 0;

    float lastEnergyForDebugging_ = 0;
    int allXRepsForDebugging_ = 0;
    int allYRepsForDebugging_ = 0;
};
