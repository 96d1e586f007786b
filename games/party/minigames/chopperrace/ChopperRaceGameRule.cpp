#include "games/party/minigames/chopperrace/ChopperRaceGameRule.h"

#include "engine/core/Rounding.h"
#include "engine/core/Time.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "foundation/Logger.h"
#include "gameframework/kit/body/CustomLabel.h"
#include "gameframework/kit/body/PoseFollower.h"
#include "games/party/scores/PointsScore.h"

#include <algorithm>

namespace Bomblin::ChopperRace {

constexpr int topScore = 100;
constexpr float scoreOfPad = 8; // which is taken off, so that the race begins at 0

void ChopperRaceGameRule::Prepare() {
    chopperHeight_ = choppers[0]->object().Find<Collider>()->bounds().height();
    if (config->backgroundAudio)
        PlayMusic(config->backgroundAudio, Looped::Yes, 0.65f);
    else
        Logger::LogError("No background music set for ChopperRaceGameConfig");

    for (const int playerIndex : bothPlayers) {
        choppers[playerIndex]->body->gravityScale = config->gravity;
        crazyMotionDetectors[playerIndex]->captureDetection.Subscribe(
            *this, [this, playerIndex](const CrazyMotionDetection& detection) {
                if (gameCore->IsPlaying())
                    mostRecentCrazyMotionDetection_[playerIndex] = {detection.avgEnergy, Now().gameSeconds()};
            });
    }
}

void ChopperRaceGameRule::StartGame() {
    SetupScores<PointsScore>(false);
    StartTimer(defaultGameDuration());
    for (const Ref<ChopperBehavior>& chopper : choppers)
        chopper->StartRotor();
}

void ChopperRaceGameRule::OnPhysicsStep() {
    if (!gameCore->IsPlaying())
        return;
    Lift();
    for (int playerIndex = 0; playerIndex < config->numberOfPlayers; ++playerIndex) {
        if (config->enableHeadTilt)
            Steer(playerIndex);
        UpdateScore(playerIndex);
    }

    const auto isAtTheTop = [](const Ref<ChopperBehavior>& chopper) { return chopper->score >= topScore; };
    const auto isDown = [](const Ref<ChopperBehavior>& chopper) {
        return chopper->transform().position().y < 0;
    };
    if (std::ranges::any_of(choppers, isAtTheTop) || std::ranges::all_of(choppers, isDown))
        EndWithBestHeights();
}

void ChopperRaceGameRule::Lift() {
    // Half a step early, or rounding would decide whether the tick takes a step more.
    const double sinceLastUpdate =
        Now().physicsSeconds() - lastEnergyUpdateTime_ + Time::physicsStepSeconds / 2;
    if (sinceLastUpdate < config->attributeVelocityTick)
        return;
    lastEnergyUpdateTime_ = Now().physicsSeconds();

    for (int playerIndex = 0; playerIndex < config->numberOfPlayers; ++playerIndex) {
        const std::optional<Reading>& reading = mostRecentCrazyMotionDetection_[playerIndex];
        if (reading && Now().gameSeconds() - reading->time <= config->attributeVelocityTick)
            choppers[playerIndex]->Fly(reading->energy);
    }
}

void ChopperRaceGameRule::Steer(int playerIndex) const {
    const Ref<SceneObject> nose = poseFollowers[playerIndex]->GetPoseNodeObject(CustomLabel::Key::Nose);
    const Ref<SceneObject> chest = poseFollowers[playerIndex]->GetPoseNodeObject(CustomLabel::Key::Chest);
    if (nose && chest && nose->IsActiveInScene() && chest->IsActiveInScene())
        choppers[playerIndex]->Steer(nose->transform().position() - chest->transform().position());
}

void ChopperRaceGameRule::UpdateScore(int playerIndex) {
    ChopperBehavior& chopper = *choppers[playerIndex];
    const float share =
        (chopper.transform().position().y - chopperHeight_ / 2) / (videoFrameSize().y - chopperHeight_);
    chopper.score = std::min(RoundHalfToEven(share * topScore - scoreOfPad), topScore);
    chopper.maxScore = std::max(chopper.maxScore, chopper.score);

    SetScore(playerIndex, chopper.score);
    if (chopper.score >= topScore / 2)
        TakeSalientThumbnail(Capture::Raw);
}

void ChopperRaceGameRule::EndWithBestHeights() {
    for (const int playerIndex : bothPlayers) {
        playerScores[playerIndex]->SetValue(choppers[playerIndex]->maxScore);
        sessionController->GetScoreController(playerIndex)->SetScore(playerScores[playerIndex], false);
    }
    gameCore->EnterEnding();
}

void ChopperRaceGameRule::EndGame() {
    for (const Ref<ChopperBehavior>& chopper : choppers)
        chopper->StopRotor();
}

} // namespace Bomblin::ChopperRace
