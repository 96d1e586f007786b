/*
 * Collects figures about how well the players were seen during one minigame and turns them into
 * text properties for analytics. The constructor starts the clock, Count takes one detection at a
 * time, and End fixes duration and scores, so it must come before analyticsProperties.
 */
#include "games/party/analytics/MinigameTrackingValues.h"

#include "engine/core/Time.h"
#include "games/party/analytics/PropertyText.h"
#include "pose/body/PlayerPose.h"
#include "pose/body/Pose.h"
#include "pose/body/PoseDetection.h"

namespace Bomblin {

MinigameTrackingValues::MinigameTrackingValues(GameId gameId)
    : gameId_(gameId), startTime_(Now().realSeconds()) {}

void MinigameTrackingValues::Count(const PoseDetection& detection) {
    ++totalFrames_;
    const PlayerPose* first = detection.GetPlayerPose(0);
    const PlayerPose* second = detection.GetPlayerPose(1);
    if (first)
        ++detectedFrames_;
    // Only frames with both players go on from here, so poses_ has one entry for each of them and
    // serves as the whole for the averages.
    if (!first || !second)
        return;

    if (detection.NumOfPlayers() == 2)
        ++detectedFramesWithTwoPlayers_;
    else
        ++detectedFramesWithMoreThanTwoPlayers_;

    // True only if the node was detected on both players. The hips need both sides, so four nodes
    // in all.
    const auto bothShow = [&](int node) {
        return first->pose->nodes[node].isDetected && second->pose->nodes[node].isDetected;
    };
    poses_.push_back({.poseCount = detection.NumOfPlayers(),
        .pixelsPerInch = float(first->pose->pixelsPerInch + second->pose->pixelsPerInch) / 2,
        .areHeadsDetected = bothShow(Pose::kNoseNodeIndex),
        .areChestsDetected = bothShow(Pose::kChestNodeIndex),
        .areHipsDetected = bothShow(Pose::kRightHipNodeIndex) && bothShow(Pose::kLeftHipNodeIndex)});
}

void MinigameTrackingValues::End(bool isEndedByStopButton, int player1Score, int player2Score) {
    gameDuration_ = float(Now().realSeconds() - startTime_);
    isEndedByStopButton_ = isEndedByStopButton;
    player1Score_ = player1Score;
    player2Score_ = player2Score;
}

// Gives 0 for an empty whole, such as a game without any poses, where a division would give no
// usable number.
static float Ratio(float part, float whole) { return whole == 0 ? 0 : part / whole; }

// Takes a pointer to a member, so numbers and flags share the loop. A flag counts as 0 or 1, which
// makes the mean a share: heads seen in 3 of 4 poses give 0.75.
template <class Measure> float MinigameTrackingValues::MeanOverPoses(Measure measure) const {
    float sum = 0;
    for (const GamePlayPoseData& pose : poses_)
        sum += float(pose.*measure);
    return Ratio(sum, float(poses_.size()));
}

Json MinigameTrackingValues::analyticsProperties() const {
    const int poseFrames = int(poses_.size());
    // The whole differs between the rates. With 10 frames, 4 of them showing exactly two players
    // and none showing more, overall2PoseRate is 4 / 4 = 1 but twoPoseDetectedRate is 4 / 10 =
    // 0.4.
    const auto rate = [](int count, auto whole) { return PropertyText(Ratio(float(count), float(whole))); };
    return {
        {"gameId", PropertyText(gameId_)},
        {"totalFrames", PropertyText(totalFrames_)},
        {"detectedFramesWithAtLeastOnePlayer", PropertyText(detectedFrames_)},
        {"detectedFramesWithTwoPlayers", PropertyText(detectedFramesWithTwoPlayers_)},
        {"detectedFramesWithMoreThanTwoPlayers", PropertyText(detectedFramesWithMoreThanTwoPlayers_)},
        {"gameDuration", PropertyText(gameDuration_)},
        {"isEndedByStopButton", PropertyText(isEndedByStopButton_)},
        {"avgPosePixelsPerInch", PropertyText(MeanOverPoses(&GamePlayPoseData::pixelsPerInch))},
        {"overall2PoseRate", rate(detectedFramesWithTwoPlayers_, poseFrames)},
        {"overallGreater2PoseRate", rate(detectedFramesWithMoreThanTwoPlayers_, poseFrames)},
        {"overallHeadDetectedRate", PropertyText(MeanOverPoses(&GamePlayPoseData::areHeadsDetected))},
        {"overallChestDetectedRate", PropertyText(MeanOverPoses(&GamePlayPoseData::areChestsDetected))},
        {"overallHipDetectedRate", PropertyText(MeanOverPoses(&GamePlayPoseData::areHipsDetected))},
        {"totalPoseFrames", PropertyText(poseFrames)},
        {"poseFramePerSecond", rate(poseFrames, gameDuration_)},
        {"framePerSecond", rate(detectedFrames_, gameDuration_)},
        {"singlePoseDetectedRate", rate(detectedFrames_, totalFrames_)},
        {"twoPoseDetectedRate", rate(detectedFramesWithTwoPlayers_, totalFrames_)},
        {"twoOrMorePoseDetectedRate", rate(detectedFramesWithMoreThanTwoPlayers_, totalFrames_)},
        {"player1Score", PropertyText(player1Score_)},
        {"player2Score", PropertyText(player2Score_)},
    };
}

} // namespace Bomblin
