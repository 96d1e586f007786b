/*
 * Collects what the detection manager and the motion detectors report and turns it into text.
 * Events only store or count, or resize the picture; two timers write the labels, the timings
 * twice a second and the findings ten times. That keeps the text readable however fast the events
 * come.
 */
#include "pose/debug/PoseDebugView.h"

#include "engine/core/Time.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIRectangle.h"
#include "pose/CvDetectionManager.h"
#include "pose/ball/BallFlowDetection.h"
#include "pose/ball/Dribble.h"
#include "pose/debug/PoseOverlay.h"
#include "pose/fitness/FitnessMoveDetection.h"
#include "pose/frames/FrameInformation.h"
#include "pose/motion/CrazyMotionDetector.h"
#include "pose/motion/DirectionalMotionDetector.h"
#include "pose/motion/ExerciseCalculator.h"

#include <fmt/format.h>

void PoseDebugView::OnStart() {
    detectionManager->captureCameraFrame.Subscribe(
        *this, [this](const FrameInformation& frame) { OnPicture(frame); });
    detectionManager->capturePoseDetection.Subscribe(
        *this, [this](const PoseDetection& detection) { OnDetection(detection); });
    detectionManager->captureBallFlowDetection.Subscribe(
        *this, [this](const BallFlowDetection& detection) { OnBall(detection); });
    detectionManager->captureDribbleDetection.Subscribe(*this, [this](const Dribble& dribble) {
        ++dribbleCount_;
        lastDribble_ = DribbleTypeExtension::ToDebugString(dribble.type);
    });
    detectionManager->captureFitnessMoveDetection.Subscribe(
        *this, [this](const FitnessMoveDetection&) { ++moveCount_; });
    crazyMotion->captureDetection.Subscribe(
        *this, [this](const CrazyMotionDetection& detection) { energy_ = detection.avgEnergy; });
    stroke->captureDetection.Subscribe(*this, [this](const DirectionalMotionDetection& detection) {
        // Keeps the highest id seen, so a detection with a lower one doesn't make the count drop.
        strokeCount_ = std::max(strokeCount_, detection.continuousDetectionId);
    });
    CallEvery(0.5f, [this] { ShowTimings(); });
    CallEvery(0.1f, [this] { ShowFindings(); });
}

void PoseDebugView::OnPicture(const FrameInformation& frame) {
    const glm::vec2 size = frame.texture->size();
    // The height is fixed at 2 and the width follows the aspect ratio: 1280 by 720 gives about
    // 3.56. Picture, overlay and rectangle take the same size, or skeletons and pieces would not
    // match the picture.
    picture->size = overlay->pictureSize = {2 * size.x / size.y, 2};
    pictureRect->SetSize(picture->size);
    ++pictureCount_;
}

void PoseDebugView::OnDetection(const PoseDetection& detection) {
    overlay->detection = detection;
    networkSeconds_.Add(detection.runningTimeInSeconds);
    // A slot without a pose is skipped. The age is right only if frameTime comes from the same
    // clock as realSeconds().
    for (int i = 0; i < detection.NumOfPlayers(); ++i)
        if (const PlayerPose* player = detection.GetPlayerPose(i))
            ageSeconds_.Add(Now().realSeconds() - player->frameTime);
    ++detectionCount_;
}

void PoseDebugView::OnBall(const BallFlowDetection& detection) {
    const ObjectFlowItem* latest = detection.majorBallFlow ? detection.majorBallFlow->LatestItem() : nullptr;
    ballScore_.reset();
    // A flow can end with an item from an earlier frame. Only one from this very frame counts;
    // otherwise the score stays empty and the label says "no ball".
    if (latest && latest->frameTime == detection.frameTime)
        ballScore_ = latest->detection.score;
}

void PoseDebugView::ShowTimings() {
    const double now = Now().realSeconds();
    const double seconds = now - std::exchange(lastTime_, now);
    // Reads a counter and sets it back to 0 in one go, so each report covers just the time since
    // the last: 15 pictures in 0.5 seconds make 30 a second.
    const auto rate = [&](int& count) { return std::exchange(count, 0) / seconds; };
    const double pictureRate = rate(pictureCount_);
    const double detectionRate = rate(detectionCount_);
    timings->SetText(fmt::format("{:.0f} pictures and {:.0f} poses a second\n"
                                 "network {:.0f} ms, poses {:.0f} ms old",
        pictureRate, detectionRate, networkSeconds_.Average() * 1000, ageSeconds_.Average() * 1000));
}

void PoseDebugView::ShowFindings() {
    std::string ballText = "ball off";
    // An empty score is told apart from detection being off; a score of 0.87 reads "ball 87 %".
    if (detectionManager->detectBall)
        ballText = ballScore_ ? fmt::format("ball {:.0f} %", *ballScore_ * 100) : "no ball";
    ball->SetText(
        fmt::format("{}, {} dribbles {}\n{} moves", ballText, dribbleCount_, lastDribble_, moveCount_));
    motion->SetText(fmt::format(
        "energy {:.1f}, {} strokes\n{:.1f} kcal", energy_, strokeCount_, exercise->GetTotalCalories()));
}
