/*
 * Runs the rounds in step with an animation: its events call StartNextRound, StartYourTurn and
 * EndYourTurn, in that order, rather than a timer. The pose to copy stays at the front of
 * orderedPoses_ through all three and is removed once it has been compared. Detected poses are
 * recorded during the player's turn, and the last one is turned into a similarity, from which the
 * verdict, the points and the loss of a heart follow.
 */
#include "games/drills/holeinawall/Stage.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Random.h"
#include "engine/motion/Animator.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/ingame/AudioSourceManager.h"
#include "gameframework/kit/hud/HealthController.h"
#include "gameframework/kit/hud/ScoreController.h"
#include "games/drills/holeinawall/ComparisonDisplay.h"
#include "pose/body/PoseDetection.h"
#include "pose/comparison/PoseComparison.h"

namespace Tarn::HoleInAWall {

// The first three are the lower limits of Cool, Great and Perfect. The first and the last also
// mark the ends of the scale for the points.
constexpr std::array scoreThresholds {75.0, 83.0, 91.0, 100.0};
constexpr int pointsForPerfectMatch = 200;

// The verdict is used as an index, so the triggers have to stay in the order of PlayerVerdict.
const char* Stage::PlayerComment::HashFor(PlayerVerdict verdict) {
    static constexpr const char* triggers[] = {"GoToTooLate", "GoToCool", "GoToGreat", "GoToPerfect"};
    return triggers[int(verdict)];
}

void Stage::AnimationListener::HandleYourTurn(std::string_view state) const {
    if (state == "Begin")
        startYourTurn.Raise();
    else if (state == "End")
        endYourTurn.Raise();
}

// ---- The game --------------------------------------------------------------------------------------

void Stage::OnStart() {
    gameCore->didCapturePose = {}; // the stage is its only listener
    gameCore->didCapturePose.Subscribe(
        *this, [this](const PoseDetection& detection) { PoseCaptured(detection); });
    containerAnimator_ = gameElementContainer->Find<Animator>();
    coachAnimator_ = coach->Find<Animator>();

    AnimationListener& listener = gameElementContainer->Add<AnimationListener>();
    listener.nextRound.Subscribe(*this, [this] { StartNextRound(); });
    listener.startYourTurn.Subscribe(*this, [this] { StartYourTurn(); });
    listener.endYourTurn.Subscribe(*this, [this] { EndYourTurn(); });
    if (debugContainer)
        debugContainer->object().SetActive(showDebugComponents);
    // Called last, so that the animators and listeners are ready for whatever the base class
    // starts.
    DrillRule::OnStart();
}

void Stage::StartGame() {
    nextGameSpeed_ = nextBgmSpeed_ = 1;
    hasLost_ = false;
    scoreController->object().SetActive(true);
    gameElementContainer->SetActive(true);
    PlayMusic(music);
}

void Stage::EndGame() {
    StopMusic();
    gameElementContainer->SetActive(false);
}

// ---- Rounds ----------------------------------------------------------------------------------------

// Level by level, and at random within each.
void Stage::GenerateOrderedPoses() {
    // The poses are copied into the queue, so the levels remain complete and can be shuffled again
    // once it is empty.
    for (Level& level : levels) {
        Rng().Shuffle(level.configs);
        orderedPoses_.insert(orderedPoses_.end(), level.configs.begin(), level.configs.end());
    }
}

void Stage::StartNextRound() {
    // After the last heart is lost, the round that showed the verdict is over, and no new one may
    // begin.
    if (hasLost_ && showsLastVerdict) {
        containerAnimator_->speed = 0; // it waits for the end
        return;
    }
    // After the last level the poses start over from the first one, while the speeds keep growing.
    if (orderedPoses_.empty())
        GenerateOrderedPoses();
    // The speeds are applied before they are raised, so the first round runs at 1. With a
    // bgmSpeedDelta of 0.015 the music then goes on at 1.015 and 1.03.
    SetGameSpeed(nextGameSpeed_, nextBgmSpeed_);
    nextGameSpeed_ += gameSpeedDelta;
    nextBgmSpeed_ += bgmSpeedDelta;
    coachAnimator_->SetInt("poseIndex", orderedPoses_.at(0).poseIndex);
    roundStarted.Raise(orderedPoses_.front());
    if (showDebugComponents)
        debugContainer->HidePoses();
}

// The music gets faster in the same key.
void Stage::SetGameSpeed(float gameSpeed, float bgmSpeed) const {
    // Both animators get the same speed, or the coach would fall out of step with the wall.
    containerAnimator_->speed = gameSpeed;
    coachAnimator_->speed = gameSpeed;
    AudioSource& bgmSource = *gameCore->audioSourceManager->backgroundAudio;
    bgmSource.SetPitch(bgmSpeed);
    // The shift cancels the change of pitch: at a speed of 1.25 it is 0.8, and 1.25 * 0.8 = 1.
    bgmSource.SetPitchShift(1 / bgmSpeed);
}

void Stage::StartYourTurn() {
    isCapturing_ = true;
    if (showDebugComponents)
        debugContainer->ShowCoach(orderedPoses_.front());
}

void Stage::PoseCaptured(const PoseDetection& detection) {
    // Each pose replaces the one before, so it isn't the best moment of the turn that counts but
    // the latest pose recorded.
    if (const PlayerPose* player = detection.GetPlayerPose(0); isCapturing_ && player)
        lastDetectedPose_ = player->pose;
}

// Needs a pose at the front of the queue, so StartNextRound must have run before. The pose is
// removed only after the comparison.
void Stage::EndYourTurn() {
    isCapturing_ = false;
    const double similarity = CompareWith(orderedPoses_.front());
    orderedPoses_.pop_front();
    const PlayerVerdict verdict = VerdictOf(similarity);
    coachAnimator_->SetTrigger(PlayerCelebration::HashFor(verdict));
    containerAnimator_->SetTrigger(PlayerComment::HashFor(verdict));
    scoreController->UpdateScore(PointsOf(similarity));

    // With the debug components shown, a bad pose costs no heart, so a developer can go on
    // playing.
    if (verdict != PlayerVerdict::Bad || showDebugComponents)
        return;
    hasLost_ = healthController->UpdateHealth(-1) == 0;
    if (!hasLost_)
        return;
    coach->SetActive(false);
    // The verdict's trigger has been set above, so it is taken back before jumping to the waiting
    // state; otherwise the comment could still appear.
    if (!showsLastVerdict) {
        containerAnimator_->ResetTrigger(PlayerComment::HashFor(verdict));
        containerAnimator_->Play("Await");
    }
}

// ---- Judging ---------------------------------------------------------------------------------------

double Stage::CompareWith(const CoachPoseConfig& config) const {
    // If no player has been seen yet, this counts as no similarity at all, which means a Bad
    // verdict and no points.
    if (!lastDetectedPose_)
        return 0;
    PoseComparison comparison(config.weights);
    comparison.RegisterTarget(config.matchingNodePositions()).SetCandidate(*lastDetectedPose_);
    if (showDebugComponents)
        debugContainer->ShowResult(comparison, *lastDetectedPose_);
    return comparison.overallScore();
}

// Checks from the top down, and each limit belongs to the better verdict: 82.9 is Cool, 83 is
// Great and 91 is already Perfect.
Stage::PlayerVerdict Stage::VerdictOf(double similarity) {
    if (similarity >= scoreThresholds[2])
        return PlayerVerdict::Perfect;
    if (similarity >= scoreThresholds[1])
        return PlayerVerdict::Great;
    return similarity >= scoreThresholds[0] ? PlayerVerdict::Cool : PlayerVerdict::Bad;
}

// Spreads 200 points evenly from 75 to 100, which is 8 for each unit: 80 gives 40 and 100 gives
// 200. Fractions are cut off, and exactly 75 gives nothing although its verdict is Cool.
int Stage::PointsOf(double similarity) {
    const double least = scoreThresholds.front(), most = scoreThresholds.back();
    return similarity > least ? int((similarity - least) * pointsForPerfectMatch / (most - least)) : 0;
}

} // namespace Tarn::HoleInAWall
