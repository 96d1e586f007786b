/*
 * Turns the flow through open cracks into rising water and lost points. Pose detections move the
 * hand colliders and stamp when each hand was seen; OnFrame switches off those whose stamp is too
 * old. While the game is playing, it then adds this frame's water for each player and ends the
 * game when a score falls below 1.
 */
#include "games/party/minigames/holepatcher/HolePatcherGameRule.h"

#include "engine/core/Rounding.h"
#include "engine/core/Time.h"
#include "engine/ui/UIRectangle.h"
#include "gameframework/kit/body/CoordinateConverter.h"
#include "games/party/art/PartyLook.h"
#include "games/party/core/PartyGameCore.h"
#include "games/party/scores/PointsScore.h"
#include "pose/body/PlayerPose.h"
#include "pose/body/Pose.h"
#include "pose/common/OpenCVUtils.h"

#include <algorithm>

namespace Bomblin::DerivoduVevuv {

constexpr int fullScore = 100;
constexpr float secondsUntilOverlay = 4;

void HolePatcherGameRule::Prepare() {
    SetupScores<PointsScore>(false);
    for (const int playerIndex : bothPlayers)
        SetScore(playerIndex, fullScore);
    PlayMusic(config->backgroundAudio);
    gameCore->state().Subscribe(*this, [this](PartyGameCore::GameState state) {
        if (state == PartyGameCore::GameState::Setup)
            CallAfter(secondsUntilOverlay, [overlay = setupOverlay] { overlay->SetActive(true); });
    });
}

void HolePatcherGameRule::StartGame() {
    StartTimer(config->gameDuration);
    for (const Ref<GlassCrackQuadrantSpawnManager>& spawner : playerSpawnManagers)
        spawner->StartSpawn();
}

void HolePatcherGameRule::HandlePoseDetected(const PoseDetection& detection) {
    for (const int playerIndex : bothPlayers) {
        const PlayerPose* player = detection.GetPlayerPose(playerIndex);
        for (const int side : {Pose::kLeftIndex, Pose::kRightIndex}) {
            // An unseen hand is skipped here, not hidden. Its collider stays in place until
            // OnFrame finds the stamp older than poseColliderExpiryTime, which bridges short gaps
            // in the detection.
            if (!player || !player->pose->handBoxes[side])
                continue;
            const glm::vec2 center =
                OpenCVUtils::ToVector2(OpenCVUtils::Center(*player->pose->handBoxes[side]));
            SceneObject& hand = *handColliders[playerIndex][side];
            hand.transform().SetPosition({CoordinateConverter::RectSpaceToWorldSpace(
                                              *gameCore->videoFrameTransform, center, detection.frameSize),
                0});
            hand.transform().SetLocalScale(glm::vec3(playerSpawnManagers[playerIndex]->Scale()));
            hand.SetActive(true);
            handLastValidTimes_[playerIndex][side] = Now().realSeconds();
        }
    }
}

void HolePatcherGameRule::OnFrame() {
    // Comes before the check for playing, so that stale hands vanish in the other states too.
    for (const int playerIndex : bothPlayers)
        for (const int side : {Pose::kLeftIndex, Pose::kRightIndex})
            if (Now().realSeconds() - handLastValidTimes_[playerIndex][side] > config->poseColliderExpiryTime)
                handColliders[playerIndex][side]->SetActive(false);
    if (!gameCore->IsPlaying())
        return;

    for (int playerIndex = 0; playerIndex < config->numberOfPlayers; ++playerIndex)
        LetWaterIn(playerIndex);
    // With a single player, the other score keeps the 100 points from Prepare and cannot end the
    // game.
    if (std::min(ScoreOf(0), ScoreOf(1)) < 1)
        gameCore->EnterEnding();
}

void HolePatcherGameRule::LetWaterIn(int playerIndex) {
    // Kept unrounded, for one frame adds very little: a total flow of 1 at the multiplier of 3
    // lets in 0.05 points in a sixtieth of a second, which rounding would swallow.
    double& water = playerScoresRaw_[playerIndex];
    water += playerSpawnManagers[playerIndex]->currentTotalFlowRate() * Now().frameSeconds()
        * config->flowRateMultiplier;
    // Half a point left rounds to 0, so the game ends from 99.5 points of water on.
    SetScore(playerIndex, RoundHalfToEven(fullScore - water));
    if (water >= fullScore / 2)
        TakeSalientThumbnail(Capture::Raw);

    Transform& level = playerWaterLevels[playerIndex]->transform();
    // At 50 points the level is halfway, at -0.8 + 0.5 * 1.8 = 0.1. The cap keeps it from rising
    // past highestWater when the last frame overshoots.
    const float y = glm::mix(lowestWater, highestWater, std::min(float(water) / fullScore, 1.f));
    level.SetPosition({level.position().x, y, level.position().z});
}

void HolePatcherGameRule::EndGame() {
    TakeSalientThumbnail(Capture::Raw);
    for (const Ref<GlassCrackQuadrantSpawnManager>& spawner : playerSpawnManagers)
        spawner->EndGame();
}

} // namespace Bomblin::DerivoduVevuv
