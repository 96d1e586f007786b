/*
 * Fills in a dribble's derived values in two steps: whose ball it is when the dribble begins, the
 * rest when it is done.
 */
#include "pose/ball/Dribble.h"

#include "pose/ball/DribbleDetectionUtils.h"

// Most of the sightings decide; the newest if there are as many for another.
void Dribble::ComputeInfoInDroppingPhase() {
    std::vector<std::pair<int, int>> votes; // of each player
    // A sighting without a player counts for player 0. Votes are listed in order of appearance and
    // max_element returns the first maximum, so players 1, 0, 0, 1 yield 1.
    for (const ObjectFlowItem& item : items) {
        const int player = item.playerPose ? item.playerPose->playerIndex : 0;
        const auto known =
            std::find_if(votes.begin(), votes.end(), [&](const auto& vote) { return vote.first == player; });
        if (known == votes.end())
            votes.emplace_back(player, 1);
        else
            ++known->second;
    }
    const auto most = std::max_element(
        votes.begin(), votes.end(), [](const auto& a, const auto& b) { return a.second < b.second; });
    playerIndex = most == votes.end() ? 0 : most->first;
}

void Dribble::Summarize(bool reverseLeftRight) {
    using namespace DribbleDetectionUtils;
    // The size comes first, since speed and probabilities are measured by it.
    avgBallSize = ComputeAverageBallSize(items);
    ballMoveRatioSpeed = ComputeBallRatioSpeed(items, avgBallSize);
    std::tie(leftDroppingProb, leftGoingUpProb) = ComputeLeftProbs(items, avgBallSize, startGoingUpTime);
    // A left probability of 0.9 becomes 0.1 in a mirrored frame; -1 means unknown and must stay.
    // The type is derived afterwards, from the corrected values.
    for (double* probability : {&leftDroppingProb, &leftGoingUpProb})
        if (reverseLeftRight && *probability >= 0)
            *probability = 1 - *probability;
    type = ComputeDribbleType(leftDroppingProb, leftGoingUpProb, ballMoveRatioSpeed);
}
