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
    Ref<UIRectangle> videoFrameTransform;
    Game::ActivityRules::TargetBodyPosture posture {};
    Rect hitArea;
    float jumpHeightMargin = 0;
    float pushUpHeightMargin = 0;
    float squatHeightMargin = 0;
    bool distanceBonusActive = false;
    bool drawBoxBorder = true;

    // How far from the area's middle the chest may be to enter the column, and to stay in it
    float LateralMargin() const { return 0.25f * hitArea.width(); }
    float LateralMarginDebounced() const { return 0.5f * hitArea.width(); }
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

    void Update(const PoseDetection& detection); // for player 0
    std::optional<HitResult> LatestHitResult() const { return lastDetection_.hitResult; }
    bool HasLateralAlignmentQuality() const { return lastDetection_.alignmentQuality.has_value(); }

    std::optional<AlignmentQuality> LateralAlignmentTest(const Pose& pose, glm::vec2 frameSize) const;

    // Whether a height has passed `greaterThan`, or comes near it: upwards, or downwards if it is inverted.
    static std::optional<AlignmentQuality> VerticalAlignmentTest(float currentPosition,
        std::optional<float> previousPosition, float greaterThan, float margin, bool inverted);

private:
    Detection Measure(const Pose& pose, glm::vec2 frameSize) const;
    std::optional<HitResult> TestHeight(const Detection& detection) const;
    bool IsRealistic(const Pose& pose, glm::vec2 frameSize) const;
    glm::vec2 InWorld(glm::vec2 pixel, glm::vec2 frameSize) const;
    std::vector<glm::vec2> PlacesOf(
        std::span<const PoseNode* const> nodes, glm::vec2 frameSize) const; // the detected ones

    Detection lastDetection_;
    bool hasAlignedLaterallyWithoutHit_ = false;
};

} // namespace BodyAreaHitDetector
