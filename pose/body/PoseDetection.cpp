/*
 * Looks up a player's slot: a negative index throws, while one past the end or without a pose
 * gives null.
 */
#include "pose/body/PoseDetection.h"

const PlayerPose* PoseDetection::GetPlayerPose(int playerIndex) const {
    if (playerIndex < 0)
        throw std::out_of_range("There is no player " + std::to_string(playerIndex));
    if (playerIndex >= NumOfPlayers())
        return nullptr;
    const std::optional<PlayerPose>& player = playerPoseByPlayerIndex[playerIndex];
    return player && player->pose ? &*player : nullptr;
}
