#include "pose/body/PoseDetection.h"

const PlayerPose* PoseDetection::GetPlayerPose(int playerIndex) const {
    if (playerIndex < 0)
        throw std::out_of_range("There is no player " + std::to_string(playerIndex));
    if (playerIndex >= NumOfPlayers() || !playerPoseByPlayerIndex[playerIndex])
        return nullptr;
    return &*playerPoseByPlayerIndex[playerIndex];
}
