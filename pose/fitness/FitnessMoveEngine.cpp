/*
 * Feeds one player's newest pose to the analyzer and raises captureDetection for each repetition
 * it reports; the debug functions show the analyzer's state without changing it. Process has to
 * run in frames without a pose too, since time goes on for the analyzer all the same.
 */
#include "pose/fitness/FitnessMoveEngine.h"

#include "pose/body/PlayerPose.h"
#include "pose/drawing/Colors.h"

#include <fmt/format.h>
#include <opencv2/imgproc.hpp>

static constexpr double sameTime = 1e-9; // seconds

FitnessMoveEngine::FitnessMoveEngine(
    FitnessMoveType targetType, int playerIndex, FitnessMoveSettings settings)
    : targetType_(targetType),
      playerIndex_(playerIndex),
      takesEachPoseOnce_(settings.takesEachPoseOnce),
      analyzer_(targetType, settings) {}

void FitnessMoveEngine::Process(double frameTime, const PlayerPose* lastPlayerPose) {
    analyzer_.UpdateCurrentFrameTime(frameTime);
    // The same pose may come again in later frames. After one at 2.0 seconds, taking each once
    // asks for more than 2.0; otherwise the limit lies just below 2.0 and the same pose goes in
    // again. Clearly older ones are left out both ways.
    const double dueAfter = lastAnalyzedPoseFrameTime_ - (takesEachPoseOnce_ ? 0 : sameTime);
    if (lastPlayerPose && lastPlayerPose->pose && lastPlayerPose->frameTime > dueAfter) {
        analyzer_.UpdatePose(*lastPlayerPose->pose, lastPlayerPose->frameTime);
        lastAnalyzedPoseFrameTime_ = lastPlayerPose->frameTime;
    }
    // Moves with a pattern for each side can give two detections at once.
    for (int repetitions = analyzer_.UpdateAnalysis(); repetitions > 0; --repetitions)
        captureDetection.Raise({targetType_, playerIndex_});
}

// The signals below each other on the left.
void FitnessMoveEngine::DrawOnDebugFrame(cv::Mat& debugFrame) const {
    static const std::array colorBank {
        Colors::orangeColor, Colors::yellowColor, Colors::purpleColor, Colors::pinkColor};
    // At 720 rows a strip is 51 high, and the strips begin at 60, 114, 168 and so on.
    const int height = debugFrame.rows / 14;
    const auto& emitters = analyzer_.eventEmitters();
    for (std::size_t i = 0; i < emitters.size(); ++i) {
        const SignalHistory& signal = emitters[i]->signalHistory();
        signal.DrawOnImage(debugFrame, {0, 60 + int(i) * (height + 3), debugFrame.cols / 3, height},
            0.3 * debugFrame.rows, signal.AvgValue(-1), colorBank[i % colorBank.size()]);
    }
    const std::string text = fmt::format(
        "{}: {}", FitnessMoveTypeUtils::FitnessMoveTypeToString(targetType_), analyzer_.moveCount());
    cv::putText(debugFrame, text, {10, debugFrame.rows - 30}, cv::FONT_HERSHEY_PLAIN, 0.7, Colors::pinkColor);
}

std::vector<std::string> FitnessMoveEngine::DebugLines() const {
    std::vector<std::string> lines {"Events"};
    for (const FitnessMoveEvent& event : analyzer_.analyzingEventsForDebugging())
        lines.push_back(event.Description());
    return lines;
}
