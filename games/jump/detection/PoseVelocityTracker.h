#pragma once

#include "engine/async/Event.h"
#include "engine/async/ReactiveProperty.h"
#include "engine/core/Random.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "games/jump/detection/GroundContact.h"
#include "games/jump/detection/PoseNodeIndex.h"
#include "games/jump/detection/TimedValue.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"

#include <deque>

namespace BunnyHop {

class GraphRenderer;

// Follows one point of a player's body as a height in metres above the lower edge of the picture, and derives
// its velocity and acceleration.
class PoseVelocityTracker : public Component {
public:
    using History = std::deque<TimedValue>; // oldest first

    // Set by the scene
    Ref<CvDetectionManager> cvDetectionManager;
    int targetPlayerIndex = 0;
    int requiredPlayerIndex = 0; // poses count only while this player is seen, too
    PoseNode targetNode = PoseNode::Nose;
    bool skipNotDetectedNode = true;
    int slotCount = 100;                // the length of every history
    float displacementThreshold = 0;    // changes up to this are noise
    float displacementUpperbound = 999; // the largest change from one pose to the next
    int velocityRegressionSampleSize = 3;
    int accelerationRegressionSampleSize = 3;
    bool acceptOutOfBoundPosition = false;
    Ref<GraphRenderer> displacementGraph; // all four may be missing
    Ref<GraphRenderer> velocityGraph;
    Ref<GraphRenderer> regressedVelocityGraph;
    Ref<GraphRenderer> regressedAccelerationGraph;
    bool showLog = false;
    double dropFrameProbability = 0; // to try how a slow device would do
    // A pose's scale wavers by some percent, which at the height of the chest looks like a hop. This is the
    // time constant of a low-pass filter on it; 0 takes every pose's own scale.
    float scaleSmoothingSeconds = 0;

    TimedValue instantVelocity;
    TimedValue regressedVelocity;
    TimedValue regressedAcceleration;
    float instantDisplacement = 0;
    BodyHeights bodyHeights; // in the last sample
    ReactiveProperty<float> fps {0};
    History nodePositions;
    History nodeInstantVelocities;
    History nodeVelocities;
    History nodeAccelerations;
    double initialTime = 0; // of the first sample
    float initialPosition = 0;

    Event<> OnValuePopulated; // after every sample

    float currentFps() const { return fps.value(); }

    // The least-squares slope of the newest samples.
    static float CalculateRegression(const History& values, int sampleSize);

    static void PopulateValueToGraph(const Ref<GraphRenderer>& graph, const TimedValue& value);
    static void HighlightDotInGraph(
        const Ref<GraphRenderer>& graph, const TimedValue& value, int highlightStyleIndex);

protected:
    void OnStart() override;

private:
    void HandlePoseDetection(const PoseDetection& detection);
    void ProcessPoseDetected(const PoseDetection& detection);
    void MaintainArraySize();
    double SmoothScale(double pixelsPerInch, double time) const;
    float LimitChange(float height) const;
    void AddPosition(const TimedValue& position);
    void AddDerivatives();
    void TrackFps(double time);
    void LogFramesPerSecond() const;

    double pixelsPerInch_ = 0;
    std::deque<double> trackedFrameTimes_;
    Random dropping_; // its own, so that it changes no game
};

} // namespace BunnyHop
