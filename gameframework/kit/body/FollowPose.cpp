/*
 * Goes from Idle through Capturing to Comparing. X starts a countdown, during which the poses that
 * the game core reports are remembered; at its end the last one becomes the target, and each later
 * pose is compared with it and the results shown as text.
 */
#include "gameframework/kit/body/FollowPose.h"

#include "engine/core/Time.h"
#include "engine/input/Keys.h"
#include "engine/ui/Label.h"
#include "gameframework/ingame/ARGameCore.h"
#include "pose/body/PoseDetection.h"

#include <fmt/format.h>

constexpr float countdownSeconds = 3;

void FollowPose::OnStart() {
    gameCore->didCapturePose.Subscribe(
        *this, [this](const PoseDetection& detection) { HandlePose(detection); });
}

void FollowPose::HandlePose(const PoseDetection& detection) {
    const PlayerPose* player = detection.GetPlayerPose(0);
    if (!player)
        return;
    // Each pose replaces the one before, so what counts is how the player stands at the end.
    if (state_ == State::Capturing)
        lastCapturedPose_ = player->pose;
    if (state_ == State::Comparing) {
        poseComparison_.SetCandidate(*player->pose);
        ShowSimilarities();
    }
}

void FollowPose::OnFrame() {
    // X does nothing during a countdown, but starts a new one while comparing.
    if (state_ == State::Capturing) {
        CountDown();
    } else if (WentDown(Key::X)) {
        // A pose from an earlier round must not become the target if nobody is seen in this one.
        lastCapturedPose_.reset();
        state_ = State::Capturing;
        timeRemaining_ = countdownSeconds;
    }
}

void FollowPose::CountDown() {
    timeRemaining_ = std::max(0.f, timeRemaining_ - Now().frameSeconds());
    countDownText->SetText(fmt::format("{}", timeRemaining_));
    if (timeRemaining_ > 0)
        return;
    // If no pose came in, there is nothing to compare with, and X has to be pressed again.
    state_ = lastCapturedPose_ ? State::Comparing : State::Idle;
    if (lastCapturedPose_) {
        PoseComparison::Positions positions;
        for (const PoseNode& node : lastCapturedPose_->nodes)
            positions.push_back(node.ToVector2());
        poseComparison_.RegisterTarget(positions);
    }
}

void FollowPose::ShowSimilarities() const {
    // The torso comes first, and has no text.
    const std::vector<double> similarities = poseComparison_.componentSimilarities();
    const std::array texts {headSimilarityText, leftArmSimilarityText, rightArmSimilarityText,
        leftLegSimilarityText, rightLegSimilarityText};
    for (std::size_t i = 0; i < texts.size(); ++i)
        texts[i]->SetText(fmt::format("{:.0f}", similarities[i + 1]));
    overallScoreText->SetText(fmt::format("{:.0f}", poseComparison_.overallScore()));
}
