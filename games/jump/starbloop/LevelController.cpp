/*
 * Takes a match through its states and runs the gates while it is played. OnStart sets the first
 * state; from then on handlers, timers, the birds' own states and the instruction canvas bring
 * about the next one. OnFrame moves and makes gates only in Playing. The state becomes End when
 * the last bird dies or the session is ended from elsewhere, and the result is written when
 * sessionEnded is published.
 */
#include "games/jump/starbloop/LevelController.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "engine/render/ScreenEffects.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRectangle.h"
#include "foundation/analytics/GameEvents.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/catalogue/GameId.h"
#include "foundation/session/SessionController.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "gameframework/ingame/AudioSourceManager.h"
#include "games/jump/detection/VelocityBasedJumpDetector.h"
#include "games/jump/starbloop/art/GameAssets.h"
#include "games/jump/starbloop/art/Scenery.h"
#include "games/jump/starbloop/art/SoundManager.h"
#include "games/jump/starbloop/setup/InstructionCanvas.h"
#include "games/jump/starbloop/setup/SetupHints.h"
#include "media/capture/ThumbnailCapturer.h"
#include "pose/CvDetectionManager.h"

#include <algorithm>
#include <map>

namespace FlappyJump {

using CoreState = ARGameCore::GameState;

constexpr float pipeSpawnPositionX = 2;
constexpr float pipeDestroyPositionX = -2;
constexpr float birdPositionX = 0;
constexpr float idleBirdYAdjustment = -0.08f;
constexpr float birdOverlap = 0.1f; // of neighbours in flight
constexpr float gapMargin = 0.3f;   // from the edges of the picture
constexpr float readySeconds = 0.5f;
constexpr float repositionSeconds = 1;
constexpr float resultSeconds = 2;

void LevelController::OnStart() {
    scenery = object().Add<Scenery>();
    scenery->Build();
    instructionCanvas->SetupLevelStateBinding(state);
    gameCore->detectionManager->numOfPlayers = PlayerCount();
    SetupBindings();
    // Comes last, because the handler of Setup creates the birds: it needs the ground height of
    // the built scenery, the number of players and the bindings.
    state.Set(State::Setup);
}

int LevelController::PlayerCount() const {
    const std::map<GameId, int> chosen = PlayerPrefsStore::flexiblePlayerSettings();
    const int count = chosen.contains(gameCore->activity->id) ? chosen.at(gameCore->activity->id) : 1;
    // The override beats the stored choice, and without either it is 1. The clamp turns 0 into 1
    // and 6 into 4. One bird is the least, for WriteResult takes the maximum of birds_.
    return std::clamp(playerCountOverride.value_or(count), 1, mostPlayers);
}

void LevelController::SetupBindings() {
    WhenFirst(state, State::Setup, *this, [this] { CreateBirds(); });
    WhenFirst(state, State::WaitForPlayers, *this, [this] {
        gameSetupTime_ = Now().realSeconds();
        Analytics::StartGameSetup(*gameCore->activity);
    });
    WhenFirst(state, State::RepositionBirds, *this, [this] { GatherBirds(); });
    WhenFirst(state, State::RepositionEnvironment, *this, [this] { LowerWorld(); });
    WhenFirst(state, State::Playing, *this, [this] { StartPlaying(); });
    // After the last crash End is set a second time, by sessionEnded below. WhenFirst sees to it
    // that EndMatch runs only once.
    WhenFirst(state, State::End, *this, [this] { EndMatch(); });

    instructionCanvas->setupAnimationCompleted.Subscribe(
        *this, [this] { state.Set(State::RepositionEnvironment); });
    if (gameUIManager)
        instructionCanvas->closeDidPress.Subscribe(*this, [this] { gameUIManager->onExitGame.Publish(); });

    // The stop button and a pause end the session, too. It is saved right after this, whoever has ended it.
    gameCore->sessionController->sessionEnded.Subscribe(
        *this, [this](const SessionController::SessionEndedEvent& ended) {
            // A stopped match gets here with End not yet set, so this freezes the birds before the
            // result is read.
            state.Set(State::End);
            gameCore->audioSourceManager->backgroundAudio->Stop();
            WriteResult(*ended.session);
        });
}

// ---- Before the flight -------------------------------------------------------------------------------

void LevelController::CreateBirds() {
    const int count = gameCore->detectionManager->numOfPlayers;
    for (int lane = 0; lane < count; ++lane)
        CreateBird(lane, count);
    // Waits until birds_ is complete, or AreAllBirds could be true of just the first birds made.
    for (const Ref<Bird>& bird : birds_)
        bird->state.Subscribe(*this, [this](Bird::State birdState) { HandleBirdState(birdState); });
    instructionCanvas->SetupBirdsBinding(birds_);
    state.Set(State::WaitForPlayers);
}

void LevelController::CreateBird(int lane, int laneCount) {
    const float laneWidth = gameCore->videoFrameTransform->size().x / float(laneCount);
    // Lane centres lie symmetrically around 0: in a picture 3 wide, two lanes have their birds at
    // -0.75 and 0.75.
    const float x = laneWidth * (float(lane) + 0.5f - float(laneCount) / 2);
    const float ground = scenery->groundOriginalHeight();

    PoseFollower& player = playerTemplate.Instantiate(object());
    player.poseIndex = lane;
    player.cvDetectionManager = gameCore->detectionManager;
    player.videoFrameTransform = gameCore->videoFrameTransform;

    Bird& bird = birdTemplate.Instantiate(object());
    bird.cvDetectionManager = gameCore->detectionManager;
    bird.player = player;
    bird.levelState = &state;
    bird.UpdateSprites(lane);
    bird.transform().SetPosition({x,
        ground + bird.size.y / 2 + idleBirdYAdjustment
            + CharacterExtension::GetPositionYOffset(bird.character()),
        0});
    birds_.push_back(bird);

    // Fitness moves are known only when the body comes down again, and miss high jumps. This one answers at
    // take-off.
    BunnyHop::VelocityBasedJumpDetector& detector =
        BunnyHop::AddJumpDetector(object(), *gameCore->detectionManager, lane);
    detector.jumpDetectionConfigs.front().onJumpDetected.Subscribe(
        bird, [&bird](const auto&) { bird.ShouldTriggerJump(false); });

    const GameAssets& assets = GameAssets::GetInstance();
    GroundSetupHint& hint = assets.pfGroundSetupHint.InstantiateAt({x, ground / 2, 0}, object());
    hint.transform().SetLocalScale({laneWidth, ground, 1});
    hint.Follow(bird);
    assets.pfSetupArrow.InstantiateAt({x, ground / 2 + 1, 0}, object()).Follow(bird);
}

bool LevelController::AreAllBirds(Bird::State birdState) const {
    return std::ranges::all_of(
        birds_, [birdState](const Ref<Bird>& bird) { return bird->state.value() == birdState; });
}

void LevelController::HandleBirdState(Bird::State birdState) {
    if (birdState == Bird::State::ReadyToPlay) {
        if (!helicopterSound->IsPlaying())
            helicopterSound->Play();
        // The bird that gets ready last completes the set and starts the timer.
        if (AreAllBirds(birdState))
            CallAfter(readySeconds, [this] { state.Set(State::RepositionBirds); });
    } else if (birdState == Bird::State::Dead) {
        ScreenEffects::Current().Shake(earthQuakeShakeDuration, earthQuakeShakeSpeed, earthQuakeShakeSize);
        if (AreAllBirds(birdState))
            state.Set(State::End);
    }
}

void LevelController::GatherBirds() {
    Analytics::CompleteGameSetup(*gameCore->activity, float(Now().realSeconds() - gameSetupTime_));
    SoundManager::PlaySound(SoundManager::Sound::FlyTogether);
    for (std::size_t i = 0; i < birds_.size(); ++i) {
        const float spacing = birds_[i]->size.x - birdOverlap;
        const float x = birdPositionX + spacing * (float(i) + 0.5f - float(birds_.size()) / 2);
        Animate(PartOf(PositionOf(birds_[i]->object()), 0), x, {.seconds = repositionSeconds});
        // The seconds by which a gate meets this bird before it reaches the centre. Two birds 0.5
        // wide are 0.4 apart, at -0.2 and 0.2; at a speed of 0.6 their leads are -0.33 and 0.33.
        // This holds only if pipeMoveSpeed stays the same during the flight.
        if (comparesAsIfAbreast)
            birds_[i]->gateLeadSeconds = (x - birdPositionX) / pipeMoveSpeed;
    }
}

void LevelController::LowerWorld() {
    scenery->Lower(repositionSeconds);
    CallAfter(repositionSeconds, [this] { state.Set(State::Playing); });
}

void LevelController::StartPlaying() {
    if (!gameCore->session) // played by keys, before any picture has come
        gameCore->session = gameCore->sessionController->CreateSession(*gameCore->activity);
    gameCore->state.Set(CoreState::Playing);
    gameStartTime_ = Now().gameSeconds();
    gameCore->audioSourceManager->backgroundAudio->Play();
    SoundManager::PlaySound(SoundManager::Sound::Go);
}

// ---- The flight --------------------------------------------------------------------------------------

void LevelController::OnFrame() {
    if (state.value() != State::Playing)
        return;
    MovePipes();
    SpawnPipeIfDue();
    scenery->Scroll(pipeMoveSpeed);
}

void LevelController::MovePipes() {
    for (Pipe& pipe : pipeList_) {
        const bool wasAhead = pipe.GetXPosition() > birdPositionX;
        pipe.Move(pipeMoveSpeed);
        // True in the one frame in which a gate crosses the centre, for instance from 0.03 to
        // -0.03. A pipe that lands on 0 counts at once and is no longer ahead in the next frame.
        // Without IsBottom a gate would count twice.
        if (wasAhead && pipe.GetXPosition() <= birdPositionX && pipe.IsBottom()) {
            ++pipesPassedCount_;
            SoundManager::PlaySound(SoundManager::Sound::Score);
            gameCore->thumbnailCapturer->doThumbnailCapture.Publish();
        }
    }
    // Looks only at the front, so pipes must be added from left to right. The scene object is
    // destroyed through its Pipe, hence before that is erased.
    while (!pipeList_.empty() && pipeList_.front().GetXPosition() < pipeDestroyPositionX) {
        pipeList_.front().DestroySelf();
        pipeList_.erase(pipeList_.begin());
    }
}

bool LevelController::ShouldSpawnPipe() const {
    return pipeSpawnTimer >= (pipeSpawnTimeOverride > 0 ? pipeSpawnTimeOverride : pipeSpawnTimerMax_);
}

void LevelController::SpawnPipeIfDue() {
    pipeSpawnTimer += Now().frameSeconds();
    if (!ShouldSpawnPipe())
        return;
    // Starts from 0 instead of keeping the excess, so one long frame can't bring two gates in a
    // row.
    pipeSpawnTimer = 0;
    // Keeps both pylons at least 0.3 long: with a gap of 1 its middle lies between 0.8 and 1.2,
    // with a gap of 0.6 between 0.6 and 1.4.
    const float lowest = gapSize_ / 2 + gapMargin;
    CreateGapPipes(Rng().Between(lowest, viewHeight - lowest), gapSize_, pipeSpawnPositionX);
}

void LevelController::CreateGapPipes(float gapY, float gapSize, float xPosition) {
    CreatePipe(gapY - gapSize / 2, xPosition, true);
    // Height is measured from the pylon's own edge of the picture, so the top one gets what is
    // left above the gap: gapY 1.2 and gapSize 0.8 give 0.8 below and 0.4 above.
    CreatePipe(viewHeight - gapY - gapSize / 2, xPosition, false);
    ++pipesSpawned_;
    // Works from the next gate on, as this one is already built: the fifth is still 1 wide, the
    // sixth 0.8.
    SetDifficulty(GetDifficulty());
}

void LevelController::CreatePipe(float height, float xPosition, bool createBottom) {
    pipeList_.emplace_back(object(), height, xPosition, createBottom);
}

LevelController::Difficulty LevelController::GetDifficulty() const {
    if (pipesSpawned_ >= 24)
        return Difficulty::Impossible;
    if (pipesSpawned_ >= 12)
        return Difficulty::Hard;
    return pipesSpawned_ >= 5 ? Difficulty::Medium : Difficulty::Easy;
}

void LevelController::SetDifficulty(Difficulty difficulty) {
    // One row for each Difficulty in the order of the enum, whose value is the index. From Medium
    // on the gates also come every 3 s instead of 4.
    static constexpr struct {
        float gapSize;
        float interval;
    } table[] {{1, 4}, {0.8f, 3}, {0.7f, 3}, {0.6f, 3}};
    if (std::size_t(difficulty) >= std::size(table))
        return;
    gapSize_ = table[std::size_t(difficulty)].gapSize;
    pipeSpawnTimerMax_ = table[std::size_t(difficulty)].interval;
}

// ---- The end -----------------------------------------------------------------------------------------

void LevelController::EndMatch() {
    helicopterSound->Stop();
    for (const Ref<Bird>& bird : birds_)
        bird->Freeze();
    // Leaves the crash on view for 2 s. If the core has left Playing by then, as in a stopped
    // match, setting Ending would end it again.
    CallAfter(resultSeconds, [this] {
        if (gameCore->state.value() == CoreState::Playing)
            gameCore->state.Set(CoreState::Ending);
    });
}

void LevelController::WriteResult(Session& session) const {
    session.numberOfPlayers = int(birds_.size());
    session.winnerIndex = -1;
    session.winnerSurvivalTime = 0;
    // With a bird still alive, as in a stopped match, there is no winner and the score is 0.
    if (AreAllBirds(Bird::State::Dead)) {
        // Of equal times the first in birds_ wins, since max returns the first of the greatest.
        const Ref<Bird> winner =
            std::ranges::max(birds_, {}, [](const Ref<Bird>& bird) { return bird->comparableDiedTime(); });
        session.winnerIndex = winner->player->poseIndex;
        // comparableDiedTime only decides who wins. The time shown and scored comes from diedTime
        // itself: 8.7 s give a score of 8700.
        session.winnerSurvivalTime = float(winner->diedTime - gameStartTime_);
    }
    session.score = 1000 * session.winnerSurvivalTime;
}

} // namespace FlappyJump
