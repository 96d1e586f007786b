#pragma once

#include "engine/core/Rect.h"
#include "engine/scene/Ref.h"
#include "games/drills/crosstraining/AlignmentQuality.h"
#include "pose/body/Pose.h"

#include <optional>

class PoseDetection;
class UIRectangle;

namespace Bomblin::EggDrop {

using BodyAreaHitDetector::AlignmentQuality;

enum class SquatPosition { Down, Up };

struct HitResult {
    glm::vec2 point {0}; // between the hips, in pixels of the camera's frame
    bool perfectHeight = false;
    SquatPosition position = SquatPosition::Down;
};

// Lengths are those of the world.
struct Config {
    Ref<UIRectangle> videoFrameTransform;
    Rect standingHeightEstimate;
    Rect hitArea; // into which the nose must come
    float squatHeightMargin = 0;
    int playerIndex = 0;
};

// Follows a player's nose down into a squat and up again.
class Detector {
public:
    explicit Detector(Config config) : config_(std::move(config)) {}

    void Update(const PoseDetection& poseDetection);

    // Of the last pose: none unless the player came down or up with it.
    const std::optional<HitResult>& LatestHitResult() const { return hitResult_; }

    // Inverted, a position must be at the threshold or below. Otherwise it must be above, or on its way
    // there.
    static std::optional<AlignmentQuality> VerticalAlignmentTest(
        float current, std::optional<float> previous, float threshold, float margin, bool isInverted);

private:
    struct Detection {
        double time = 0; // in game seconds
        std::optional<float> noseY;
    };

    void PerformVerticalHitDetection(const Detection& detection, const Pose& pose);

    Config config_;
    Detection lastDetection_;
    SquatPosition lastSquatPosition_ = SquatPosition::Up;
    std::optional<HitResult> hitResult_;
};

} // namespace Bomblin::EggDrop
