#pragma once

#include "engine/scene/SceneObject.h"
#include "gameframework/kit/standing/IStandingHeightEstimator.h"
#include "gameframework/kit/standing/ReservoirRandomSample.h"

class PoseDetection;
class UIRectangle;

namespace Helper {

// One frame's view of a standing player, in its pixels.
struct StandingMetric {
    float bottom = 0; // the floor, over the frame's lower edge
    float height = 0;
    float pixelsPerMeter = 0;

    std::string ToString() const;
};

// Measures a player who moves about. Of a random sample of frames it trusts those with the lowest feet, which
// leaves out jumps, and of these the taller ones, which leaves out squats.
class StandingHeightEstimatorImpl : public Component, public IStandingHeightEstimator {
public:
    static constexpr float defaultWidthToHeightAspectRatio = 0.6f;

    // Set by the scene
    bool useKneeInsteadOfAnkle = false;
    int minimumSamplesForEstimate = 1;
    bool drawGroundAndStandingBox = false; // for developers

    // It follows the scene's ARGameCore, unless it is given the poses of another core before it starts.
    void Follow(Event<PoseDetection>& didCapturePose, UIRectangle& videoFrameTransform);

    std::optional<Rect> GetPlayerStandingRect(float widthToHeightAspectRatio) override;
    void HandlePoseDetection(const PoseDetection& detection);

protected:
    void OnStart() override;

private:
    void AccumulateStandingMetrics(const PoseDetection& detection);
    void DrawStandingRect();
    void DrawBox(Ref<SceneObject>& box, const std::optional<Rect>& area);

    Ref<UIRectangle> videoFrameTransform_;
    ReservoirRandomSample<StandingMetric> standingMetrics_ {50};
    glm::vec2 frameSize_ {0};
    bool calculatedFirstStandingHeight_ = false;
    Ref<SceneObject> groundPlaneInstance_;
    Ref<SceneObject> standingRectInstance_;
};

} // namespace Helper
