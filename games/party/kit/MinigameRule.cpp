/*
 * Drives the rule of a minigame by the states of the core. Playing starts the game and lets poses
 * in; Ending shuts them out, stops the music and ends the game. Scores are changed here and then
 * handed to the controller that shows them. When the clock runs out, HandleTimeUp by default moves
 * the core to Ending, which comes back through HandleState.
 */
#include "games/party/kit/MinigameRule.h"

#include "engine/audio/AudioSource.h"
#include "engine/ui/UIRectangle.h"
#include "foundation/settings/GameDataStore.h"
#include "gameframework/ingame/AudioSourceManager.h"
#include "media/capture/SceneCapturer.h"
#include "media/capture/ThumbnailCapturer.h"
#include "pose/body/PlayerPose.h"
#include "pose/body/Pose.h"

namespace Bomblin {

void MinigameRule::OnStart() {
    // Prepare runs before any state can reach HandleState, so StartGame can rely on what it has
    // set up.
    Prepare();
    gameCore->state().Subscribe(*this, [this](PartyGameCore::GameState state) { HandleState(state); });
}

void MinigameRule::HandleState(PartyGameCore::GameState state) {
    if (state == PartyGameCore::GameState::Playing) {
        StartGame();
        // Subscribed after StartGame, so no pose reaches a game that has not started. It is tied
        // to play_ rather than to the component, so that Ending can cut it off.
        gameCore->didCapturePose.Subscribe(
            play_, [this](const PoseDetection& detection) { HandlePoseDetected(detection); });
    } else if (state == PartyGameCore::GameState::Ending) {
        play_.End();
        CancelCalls();
        gameCore->audioSourceManager->backgroundAudio->Stop();
        EndGame();
    }
}

void MinigameRule::ChangeScore(int playerIndex, int delta, std::optional<glm::vec2> position) {
    if (!gameCore->IsPlaying())
        return;
    playerScores[playerIndex]->UpdateValueByDelta(delta);
    sessionController->GetScoreController(playerIndex)->UpdateScore(playerScores[playerIndex], position);
}

// Unlike ChangeScore this works in any state. Both need SetupScores to have run, as the pointers
// in playerScores are null until then.
void MinigameRule::SetScore(int playerIndex, int value) {
    playerScores[playerIndex]->SetValue(value);
    sessionController->GetScoreController(playerIndex)->UpdateScore(playerScores[playerIndex]);
}

void MinigameRule::StartTimer(int seconds) {
    timeController = timerTemplate.Instantiate();
    timeController->timeDidUpdate.Subscribe(*this, [this](const TimeController& timer, int) {
        // A game that has already ended in another way is not ended again by its clock.
        if (timer.state == TimeController::TimeState::Ended && gameCore->IsPlaying())
            HandleTimeUp();
    });
    timeController->StartTimer(seconds);
}

void MinigameRule::PlayMusic(const std::shared_ptr<AudioClip>& music, Looped looped, float volume) const {
    // All music shares this one source, so a new clip takes the place of the last.
    AudioSource& source = *gameCore->audioSourceManager->backgroundAudio;
    source.SetClip(music);
    source.SetLooping(looped == Looped::Yes);
    source.SetVolume(volume);
    source.Play();
}

void MinigameRule::PlayEffect(const std::shared_ptr<AudioClip>& effect) const {
    gameCore->audioSourceManager->soundEffect->PlayOnce(effect);
}

void MinigameRule::TakeSalientThumbnail(Capture capture) {
    // While the capturer is switched off in the settings the flag stays unset, so such a call does
    // not use up the only capture.
    if (hasTakenSalientThumbnail_ || !GameDataStore::instance().enableThumbnailCapturer)
        return;
    hasTakenSalientThumbnail_ = true;
    ThumbnailCapturer& capturer = *gameCore->thumbnailCapturer;
    auto& request = capture == Capture::Raw ? capturer.doRawThumbnailCaptureWithSize
                                            : capturer.doThumbnailCaptureWithSize;
    request.Publish(SceneCapturer::Size::p720);
}

glm::vec2 MinigameRule::videoFrameSize() const {
    const UIRectangle& frame = *gameCore->videoFrameTransform;
    // A frame 400 wide at a scale of 0.005 is 2 wide in the world.
    return frame.size() * glm::vec2(frame.transform().scale());
}

bool MinigameRule::AreArmsDetected(const PoseDetection& detection, int playerIndex) {
    const PlayerPose* player = detection.GetPlayerPose(playerIndex);
    // A player without a pose in this detection has no arms either.
    if (!player)
        return false;
    const Pose& pose = *player->pose;
    return pose.LeftElbow().isDetected && pose.LeftWrist().isDetected && pose.RightElbow().isDetected
        && pose.RightWrist().isDetected;
}

} // namespace Bomblin
