/*
 * Declares the component behind the readings of the pose debugging scene. Its references must all
 * be set before OnStart, which subscribes to the detectors; from then on the events fill the
 * private fields and the timers print them.
 */
#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "pose/common/AccumulativeNumber.h"

struct BallFlowDetection;
class CrazyMotionDetector;
class CvDetectionManager;
class DirectionalMotionDetector;
class ExerciseCalculator;
struct FrameInformation;
class Label;
class PoseDetection;
class PoseOverlay;
class SpriteRenderer;
class UIRectangle;

// Shows the newest picture, says what is detected in it, and measures how long that takes.
class PoseDebugView : public Component {
public:
    // Set by the scene
    Ref<CvDetectionManager> detectionManager;
    Ref<CrazyMotionDetector> crazyMotion;
    Ref<DirectionalMotionDetector> stroke;
    Ref<ExerciseCalculator> exercise;
    Ref<SpriteRenderer> picture;
    Ref<UIRectangle> pictureRect;
    Ref<PoseOverlay> overlay;
    Ref<Label> timings;
    Ref<Label> ball;
    Ref<Label> motion;

    // For when another move is chosen; the dribbles and strokes keep counting.
    void CountMovesAnew() { moveCount_ = 0; }

protected:
    void OnStart() override;

private:
    void OnPicture(const FrameInformation& frame);
    void OnDetection(const PoseDetection& detection);
    void OnBall(const BallFlowDetection& detection);
    void ShowTimings();
    void ShowFindings();

    AccumulativeNumber networkSeconds_ {30};
    // Gets one value per player and detection, while networkSeconds_ gets one per detection.
    AccumulativeNumber ageSeconds_ {30};
    // Both counts start again from 0 with each ShowTimings.
    int pictureCount_ = 0;
    int detectionCount_ = 0;
    double lastTime_ = 0;

    std::optional<double> ballScore_; // of the latest frame
    int dribbleCount_ = 0;
    std::string lastDribble_;
    int moveCount_ = 0;
    float energy_ = 0;
    int strokeCount_ = 0;
};
