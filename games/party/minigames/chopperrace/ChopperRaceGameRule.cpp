/*
 * Runs the race on physics steps. Motion readings are stored as they arrive, and on a slower tick
 * the newest one, if fresh enough, lifts its chopper. Each step also steers, turns height into a
 * score and checks for the end. Prepare has to come first, since it measures the chopper for the
 * scores and subscribes to the detectors. Whether height or time ends the race, the best heights
 * are written before the ending begins.
 */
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
#include <cmath>
#include <numbers>

namespace Bomblin::ChopperRace {

constexpr int topScore = 100;
constexpr double usualSecondsPerPose = 1 / 30.0;

void ChopperRaceGameRule::Prepare() {
    if (config->backgroundAudio)
        PlayMusic(config->backgroundAudio, Looped::No, 0.65f);
    else
        Logger::LogError("No background music set for ChopperRaceGameConfig");

    chopperHeight_ = choppers[0]->object().Find<Collider>()->bounds().height();
    for (const int playerIndex : bothPlayers) {
        choppers[playerIndex]->body->gravityScale = config->gravity;
        crazyMotionDetectors[playerIndex]->captureDetection.Subscribe(
            *this, [this, playerIndex](const CrazyMotionDetection& detection) {
                // Motion outside the race is not stored, or the first tick could lift a chopper by
                // a flap from before the start.
                if (!gameCore->IsPlaying())
                    return;
                History<float>& energies = energies_[playerIndex];
                energies.Add(detection.avgEnergy, Now().gameSeconds());
                energies.UpdateCurrentFrameTime(Now().gameSeconds());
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
    // Counts from now, not from when the tick was due, so that a delay is not followed by a burst
    // of impulses.
    lastEnergyUpdateTime_ = Now().physicsSeconds();

    for (int playerIndex = 0; playerIndex < config->numberOfPlayers; ++playerIndex)
        if (const std::optional<float> energy = CurrentEnergy(playerIndex))
            choppers[playerIndex]->Fly(*energy);
}

// Of the way of a flapping hand, for hands turn back between two poses.
static double ShareSeen(double secondsPerPose) {
    constexpr double usualFlapsPerSecond = 2.5;
    // The cap keeps the angle within a right angle: at 0.2 s the share is 1 / (pi / 2), about
    // 0.64. At 0.4 s the sine would be about 0, and CurrentEnergy divides by the share.
    const double angle = std::numbers::pi * usualFlapsPerSecond * std::min(secondsPerPose, 0.2);
    return std::sin(angle) / angle;
}

// Energy is the way from one pose to the next.
std::optional<float> ChopperRaceGameRule::CurrentEnergy(int playerIndex) const {
    const History<float>& energies = energies_[playerIndex];
    const auto& items = energies.ItemsFromNewToOld();
    if (items.empty())
        return std::nullopt;
    const bool isEvenedOut = config->evensOutSlowCameras && items.size() > 1;
    // There is one gap fewer than there are poses, hence the need for at least two.
    const double secondsPerPose =
        isEvenedOut ? energies.TimeSpan() / double(items.size() - 1) : usualSecondsPerPose;
    const double age = Now().gameSeconds() - items.front().frameTime;
    // With poses 0.1 s apart a reading holds for 0.15 s, longer than a tick of 0.1 s, or the
    // chopper would lose lift while waiting for the next pose.
    if (age > std::max<double>(config->attributeVelocityTick, 1.5 * secondsPerPose))
        return std::nullopt;
    const double share = ShareSeen(secondsPerPose) / ShareSeen(usualSecondsPerPose);
    // With evened-out poses 0.1 s apart, share is 0.900 / 0.989 = 0.91, and an energy of 0.3
    // becomes 0.3 / 3 / 0.91 = 0.11. Without evening out both corrections are 1.
    return float(items.front().item * usualSecondsPerPose / secondsPerPose / share);
}

void ChopperRaceGameRule::Steer(int playerIndex) const {
    const Ref<SceneObject> nose = poseFollowers[playerIndex]->GetPoseNodeObject(CustomLabel::Key::Nose);
    const Ref<SceneObject> chest = poseFollowers[playerIndex]->GetPoseNodeObject(CustomLabel::Key::Chest);
    // While nose or chest is not seen, the chopper gets no new steering.
    if (nose && chest && nose->IsActiveInScene() && chest->IsActiveInScene())
        choppers[playerIndex]->Steer(nose->transform().position() - chest->transform().position());
}

void ChopperRaceGameRule::UpdateScore(int playerIndex) {
    ChopperBehavior& chopper = *choppers[playerIndex];
    const float climbed = chopper.transform().position().y - chopperHeight_ / 2;
    const float course = videoFrameSize().y - chopperHeight_;
    // Halfway up the course gives 50 - 8 = 42, and the whole course 92. The top score takes about
    // 107.5 % of it, where 99.5 rounds to 100.
    chopper.score = std::min(RoundHalfToEven(topScore * climbed / course + scoreOnTheGround), topScore);
    chopper.maxScore = std::max(chopper.maxScore, chopper.score);

    SetScore(playerIndex, chopper.score);
    if (chopper.score >= topScore / 2)
        TakeSalientThumbnail(Capture::Raw);
}

void ChopperRaceGameRule::EndWithBestHeights() {
    for (const int playerIndex : bothPlayers) {
        // Replaces the current height, which UpdateScore has shown so far, with the best one.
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
