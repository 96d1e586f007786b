/*
 * Runs the rounds in step with an animator, whose events arrive in HandleLifecycle: a figure is
 * shown, poses are recorded during the turn, its end judges both players, and a coroutine then
 * takes the photo and brings out the polaroids. The front of orderedPoses_ is the current round
 * from its setup until the turn ends. The subscriptions made in StartGame and the verdict hang on
 * game_, so EndGame stops them together.
 */
#include "games/party/minigames/copycat/CopyCatStage.h"

#include "engine/async/Waits.h"
#include "engine/audio/AudioClip.h"
#include "engine/camera/VirtualPlayers.h"
#include "engine/core/Random.h"
#include "engine/core/Rounding.h"
#include "engine/motion/Easing.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "engine/render/Camera.h"
#include "engine/render/Image.h"
#include "engine/render/ScreenEffects.h"
#include "engine/render/Texture.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Look.h"
#include "games/drills/holeinawall/CoachPoseConfig.h"
#include "games/party/art/Sketch.h"
#include "media/capture/SceneCapturer.h"
#include "media/capture/ThumbnailCapturer.h"
#include "media/recording/AspectRatioUtils.h"
#include "pose/body/PlayerPose.h"
#include "pose/comparison/PoseComparison.h"

#include <algorithm>

namespace Bomblin::CopyCat {

constexpr float secondsBetweenPolaroids = 0.4f;
constexpr float secondsUntilPoint = 1;        // after the second
constexpr float secondsUntilThumbnail = 1.3f; // of the verdict
constexpr float flashSeconds = 0.3f;

void CopyCatStage::OnStart() {
    // Holds the animator back until the game is being played, as its events drive the rounds.
    // StartGame enables it again.
    gameLifecycleStateListener->animator().SetEnabled(false);
    gameCore->state().Subscribe(*this, [this](PartyGameCore::GameState state) {
        if (state == PartyGameCore::GameState::Playing)
            StartGame();
    });
}

void CopyCatStage::StartGame() {
    if (showDebugComponents)
        AddComparisonDisplays();
    gameCore->didCapturePose.Subscribe(
        game_, [this](const PoseDetection& detection) { HandlePoseDetected(detection); });
    gameLifecycleStateListener->animationStateChanged.Subscribe(
        game_, [this](StageLifecycleState state) { HandleLifecycle(state); });
    // Later rounds are set up at AwaitBegin, but the first one starts straight at Hint, so its
    // pose has to be queued here. Without it, the turn would read the front of an empty queue.
    SetupHintsForNextRound();
    gameLifecycleStateListener->animator().SetEnabled(true);
    gameLifecycleStateListener->animator().Play("Hint");
}

void CopyCatStage::EndGame() {
    // Comes first, so that events of the Await state played below no longer set up another round.
    game_.End();
    // Drops the thumbnail request that VerdictShow may have scheduled.
    CancelCalls();
    bgmSource->Stop();
    gameLifecycleStateListener->animator().Play("Await");
    gameLifecycleStateListener->animator().speed = 0;
    hintRenderer->object().SetActive(false);
    cameraBehaviour->Hide();
}

const CopyCatRoundConfig* CopyCatStage::shownRound() const {
    // The figure's visibility stands for the round's: EndPlayerTurns hides it before it pops the
    // front. The pointer leads into the queue, so it must not be kept beyond the turn.
    return hintRenderer->object().IsActive() ? &orderedPoses_.front() : nullptr;
}

void CopyCatStage::HandleLifecycle(StageLifecycleState state) {
    switch (state) {
    case StageLifecycleState::AwaitBegin:
        SetupHintsForNextRound();
        break;
    case StageLifecycleState::HintBegin:
        hintRenderer->object().SetActive(true);
        // Starts with no width, so that the card unfolds sideways to its full size.
        hintRenderer->transform().SetLocalScale({0, 1, 1});
        Animate(
            LocalScaleOf(hintRenderer->object()), glm::vec3(1), {.seconds = 0.3f, .easing = Easing::OutBack});
        PlaySound(Sound("panel-open"));
        break;
    case StageLifecycleState::YourTurnBegin:
        StartTurn();
        break;
    case StageLifecycleState::YourTurnEnd:
        EndPlayerTurns();
        break;
    case StageLifecycleState::VerdictShow:
        CallAfter(secondsUntilThumbnail, [this] {
            gameCore->thumbnailCapturer->doRawThumbnailCaptureWithSize.Publish(SceneCapturer::Size::p720);
        });
        break;
    case StageLifecycleState::VerdictEnd:
        ClearVerdict();
        break;
    case StageLifecycleState::AwaitEnd:
    case StageLifecycleState::HintEnd:
        break;
    }
}

// ---- The turn ----------------------------------------------------------------------------------------

void CopyCatStage::SetupHintsForNextRound() {
    // Refills only an empty queue, so a pose comes back only after all the queued ones were
    // played. Levels keep their order, and just the poses within each are shuffled. At least one
    // level needs a pose, or at(0) throws.
    if (orderedPoses_.empty()) {
        for (Level& level : levels) {
            Rng().Shuffle(level.configs);
            orderedPoses_.insert(orderedPoses_.end(), level.configs.begin(), level.configs.end());
        }
    }
    const CopyCatRoundConfig& round = orderedPoses_.at(0);
    hintRenderer->sketch = Sketch()
                               .Box({-215, -290}, {430, 580}, Look::tileRadius, Look::mat, {12, white})
                               .Disc({0, 0}, 186, white.WithAlpha(Look::courtLineOpacity))
                               .Figure(round.spriteHint, {0, 0}, 380, {.isEdged = false});
    VirtualPlayers::Current().offeredPose = round.angles;
}

void CopyCatStage::AddComparisonDisplays() {
    // One display for each player, in the order of their indices, as JudgePlayerPose picks the
    // display by playerIndex.
    for (const float x : {-0.95f, 1.5f}) {
        comparisonDisplays_.push_back(object().Add("Comparison").Add<Tarn::HoleInAWall::ComparisonDisplay>());
        comparisonDisplays_.back()->transform().SetLocalPosition({x, 0, 0});
    }
}

void CopyCatStage::StartTurn() {
    // The speeds are read only here, so a change in the middle of a turn waits for the next one.
    gameLifecycleStateListener->animator().speed = nextGameSpeed;
    bgmSource->SetPitch(nextBgmSpeed);
    isCapturing_ = true;
    cameraBehaviour->ShowAndPlayCountdown();
    for (const auto& display : comparisonDisplays_) {
        display->HidePoses();
        if (!orderedPoses_.front().poseConfigs.empty())
            display->ShowCoach(orderedPoses_.front().poseConfigs.front());
    }
}

void CopyCatStage::HandlePoseDetected(const PoseDetection& detection) {
    // A player missing from a detection keeps the pose last seen, and nothing clears it between
    // turns. Detections outside a turn are ignored, so moving after the shutter changes nothing.
    for (const int playerIndex : bothPlayers)
        if (const PlayerPose* player = detection.GetPlayerPose(playerIndex); player && isCapturing_)
            lastDetectedPoses_[playerIndex] = player->pose;
}

void CopyCatStage::EndPlayerTurns() {
    isCapturing_ = false;
    ScreenEffects::Current().Flash(white, flashSeconds);
    PlaySound(Sound("camera-shutter"));
    cameraBehaviour->Hide();
    hintRenderer->object().SetActive(false);

    Percentages percentages {};
    for (const int playerIndex : bothPlayers) {
        const int range = config->minimumPoseMatchScoreBoostRange;
        // With the defaults of 60 and 5, Below(10) less 5 gives a boost from -5 to 4, and so a
        // lowest percentage from 55 to 64. It is drawn for each player apart, so two poor poses
        // may still differ. A range of 0 keeps it fixed.
        const int boost = range > 0 ? int(Rng().Below(2 * range)) - range : 0;
        percentages[playerIndex] = std::max(
            config->minimumPoseMatchScore + boost, JudgePlayerPose(playerIndex, orderedPoses_.front()));
    }
    // Popped only after both players are judged against it.
    orderedPoses_.pop_front();
    // The verdict goes on over many frames after this method has returned, so it gets the
    // percentages by value.
    Forget(ShowVerdict(percentages, game_));
}

int CopyCatStage::JudgePlayerPose(int playerIndex, const CopyCatRoundConfig& round) const {
    const std::shared_ptr<Pose>& pose = lastDetectedPoses_[playerIndex];
    // Nobody was seen at this place in any turn so far. The caller lifts the 0 to the lowest
    // percentage.
    if (!pose)
        return 0;
    int best = 0;
    for (const CoachPoseConfig& coach : round.poseConfigs) {
        PoseComparison comparison(coach.weights);
        comparison.RegisterTarget(coach.matchingNodePositions()).SetCandidate(*pose);
        const int score = RoundHalfToEven(comparison.overallScore());
        // The >= shows a first score of 0 too, and leaves the display on the best target, or on
        // the later one if two are equal.
        if (!comparisonDisplays_.empty() && score >= best)
            comparisonDisplays_[playerIndex]->ShowResult(comparison, *pose);
        best = std::max(best, score);
    }
    return best;
}

// ---- The verdict -------------------------------------------------------------------------------------

Task<void> CopyCatStage::ShowVerdict(Percentages percentages, CancellationToken) {
    for (const Ref<Canvas>& canvas : ActiveScene().FindAllInChildren<Canvas>())
        if (canvas->order > DrawOrder::things) // scores and clock stay out of the photo
            canvas->object().layer = SceneCapturer::ExcludedLayer();
    const Image photo = co_await SceneCapturer::CaptureAsync(gameCore->camera, SceneCapturer::Size::p720,
        AspectRatioUtils::AspectRatio::SixteenToNine, SceneCapturer::ExcludedLayer());
    // Set only after the photo has been taken, so that neither the shade nor the polaroids get
    // into it.
    gameLifecycleStateListener->animator().SetTrigger("ShowVerdict");
    ShadeStage(true);
    co_await NextFrame(); // taking the photo was enough work for one

    // A photo of 1280 by 720 gives two parts of 640 by 720, and the part of player 1 starts at x
    // 640.
    const glm::ivec2 half(photo.size().x / playerCount, photo.size().y);
    for (const int playerIndex : bothPlayers) {
        if (playerIndex > 0)
            co_await Delay(secondsBetweenPolaroids);
        PhotoCapturedEffect& polaroid = photoCapturedEffect.Instantiate();
        // On equal percentages both polaroids are marked as the winner's, though the point below
        // then goes to nobody.
        polaroid.SetConfig(
            {.imageTexture = std::make_shared<Texture>(photo.Part({playerIndex * half.x, 0}, half)),
                .playerIndex = playerIndex,
                .score = percentages[playerIndex],
                .isWinner = percentages[playerIndex] >= percentages[OpponentOf(playerIndex)],
                .camera = gameCore->camera});
        spawnedThumbnailDisplays_.push_back(polaroid.object());
    }

    // If the game ends during this wait, the round gives no point.
    co_await Delay(secondsUntilPoint);
    // Raised last, as the rule may end the game from within this event.
    if (percentages[0] != percentages[1])
        playerScoreUpdated.Raise(percentages[0] > percentages[1] ? 0 : 1, 1);
}

void CopyCatStage::ShadeStage(bool isShaded) const {
    if (verdictShade)
        verdictShade->SetActive(isShaded);
}

void CopyCatStage::ClearVerdict() {
    for (const Ref<SceneObject>& polaroid : spawnedThumbnailDisplays_)
        polaroid->Destroy();
    spawnedThumbnailDisplays_.clear();
    ShadeStage(false);
    // The queue is refilled only at the setup of the next round, so an empty one here means that
    // this verdict was of the last pose.
    if (orderedPoses_.empty() && config->endGameWhenPosesExhausted)
        gameCore->EnterEnding();
}

} // namespace Bomblin::CopyCat
