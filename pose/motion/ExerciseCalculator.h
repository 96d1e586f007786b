#pragma once

#include "engine/scene/Ref.h"
#include "pose/CvDetector.h"
#include "pose/body/Pose.h"

#include <map>

class CvDetectionManager;
class PoseDetection;

// Estimates how much a player has exercised, from the ways of the nodes. Ways that nobody can go between two
// poses are taken for mistakes of the network.
class ExerciseCalculator : public CvDetector {
public:
    struct NodeExerciseComputationConfig {
        int nodeIndex = 0;
        int flippingNodeIndex = -1; // that it may be mistaken for, on the other side of the body
        float upFactor = 4;
        float downFactor = 1;
        float horizontalFactor = 2;
    };

    // Weighted inches.
    struct NodeExerciseValue {
        float upValue = 0;
        float downValue = 0;
        float horizontalValue = 0;

        void Add(const NodeExerciseValue& value);
        float Total() const { return upValue + downValue + horizontalValue; }
    };

    // Set by the scene
    Ref<CvDetectionManager> cvDetectionManager;
    int playerIndex = 0;
    bool autoStart = false;
    float exerciseValueToCaloriesConversionRate = 0;
    std::vector<NodeExerciseComputationConfig> configs;
    float lineScalerForDebugDrawing = 1;

    void StartRunning() { started_ = true; }
    void StopRunning() { started_ = false; }
    void Reset(); // stops, too

    float GetTotalCalories() const; // kilocalories
    float ComputeTotalExerciseValue() const;
    const std::map<int, NodeExerciseValue>& GetAccumulatedNodeExerciseValueByNodeIndex() const {
        return accumulatedNodeExerciseValueByNodeIndex_;
    }

    void DrawOnDebugFrame(cv::Mat& frame) override;

protected:
    void OnCreated() override;
    void OnStart() override;

private:
    void ProcessPoseDetection(const PoseDetection& detection);
    void ComputeAndUpdateExerciseValue(const Pose& prevPose, const Pose& curPose);

    bool started_ = false;
    std::shared_ptr<Pose> lastPose_;
    double lastPoseTimestamp_ = 0;                                     // of the physics
    std::map<int, NodeExerciseValue> curNodeExerciseValueByNodeIndex_; // of the latest step
    std::map<int, NodeExerciseValue> accumulatedNodeExerciseValueByNodeIndex_;
};
