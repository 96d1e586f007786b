#pragma once

#include "engine/core/Rect.h"
#include "engine/scene/Ref.h"
#include "games/drills/crosstraining/AlignmentQuality.h"
#include "games/drills/crosstraining/TargetBodyPosture.h"

#include <span>

class Pose;
class PoseDetection;
class PoseNode;
class UIRectangle;

// A rectangle is "hit" with the whole body: the player stands in its column, and then lifts the feet over its
// lower edge or sinks the head below its upper one. Positions are those of the world.
namespace BodyAreaHitDetector {

struct Config {
    // How far from the area's middle the chest may be to enter the column, and how much farther to stay in
    // it, in widths of the area
    static constexpr float lateralMarginForJump = 0.25f;
    static constexpr float lateralMarginForSquat = 0.25f;
    static constexpr float lateralMarginForPushUp = 0.25f;
    static constexpr float lateralMarginForJumpDebouncing = 0.25f;
    static constexpr float lateralMarginForSquatDebouncing = 0.25f;
    static constexpr float lateralMarginForPushUpDebouncing = 0.25f;
    static constexpr bool rejectUnrealisticPoses = true;

    Ref<UIRectangle> videoFrameTransform;
    Game::ActivityRules::TargetBodyPosture posture {};
    Rect hitArea;
    float jumpHeightMargin = 0;
    float pushUpHeightMargin = 0;
    float squatHeightMargin = 0;
    bool distanceBonusActive = false;
    bool drawBoxBorder = true;

    // These throw for an unknown posture.
    float LateralMargin() const;
    float LateralMarginDebounced() const;
};

struct HitResult {
    glm::vec2 point {0}; // in the middle of the column, as high as the feet or the nose
    bool perfectHeight = false;
    bool perfectLateralAlignment = false;
    bool perfectDirection = false; // the player was in the column before moving up or down
};

// What one frame has shown.
struct Detection {
    std::optional<AlignmentQuality> alignmentQuality; // sideways
    std::optional<float> noseY;
    std::optional<float> ankleY; // of the lower one
    std::optional<HitResult> hitResult;
};

class Detector {
public:
    explicit Detector(Config settings) : config(std::move(settings)) {}

    const Config config;

    void Update(const PoseDetection& detection);                                     // for player 0
    const std::optional<Detection>& lastDetection() const { return lastDetection_; } // none before the first
    std::optional<HitResult> LatestHitResult() const;
    bool HasLateralAlignmentQuality() const { return lastDetection_ && lastDetection_->alignmentQuality; }

    std::optional<AlignmentQuality> LateralAlignmentTest(const Pose& pose, glm::vec2 frameSize) const;

    // Whether a height has passed `greaterThan`, or comes near it: upwards, or downwards if it is inverted.
    static std::optional<AlignmentQuality> VerticalAlignmentTest(float currentPosition,
        std::optional<float> previousPosition, float greaterThan, float margin, bool inverted);

    using Nodes = std::span<const PoseNode* const>;
    static std::optional<float> DetectedNodesMinY(Nodes nodes); // the highest one's row in the frame
    static bool IsInRangeInclusive(double lowerBound, double upperBound, double value);

private:
    Detection Measure(const Pose& pose, glm::vec2 frameSize) const;
    std::optional<HitResult> TestHeight(const Detection& detection) const;
    bool IsRealistic(const Pose& pose, glm::vec2 frameSize) const;
    glm::vec2 InWorld(glm::vec2 pixel, glm::vec2 frameSize) const;
    std::vector<glm::vec2> PlacesOf(Nodes nodes, glm::vec2 frameSize) const; // of the detected ones

    std::optional<Detection> lastDetection_;
    bool hasAlignedLaterallyWithoutHit_ = false;
};

} // namespace BodyAreaHitDetector
