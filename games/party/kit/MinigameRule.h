#pragma once

#include "engine/async/Lifetime.h"
#include "engine/audio/AudioClip.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "gameframework/kit/hud/Hud.h"
#include "gameframework/kit/hud/TimeController.h"
#include "games/party/core/JambooPartyGameSessionController.h"
#include "games/party/core/PartyGameCore.h"
#include "games/party/core/Players.h"
#include "games/party/scores/IScoreType.h"
#include "games/party/scores/PointsScore.h"
#include "pose/body/PoseDetection.h"

#include <array>
#include <memory>
#include <optional>

namespace Bomblin {

// What the rules of all minigames do alike: they follow the state of the core, keep a score for each player,
// and end when their clock has run out.
class MinigameRule : public Component {
public:
    // Set by MinigameStage::AddRule
    Ref<PartyGameCore> gameCore;
    Ref<JambooPartyGameSessionController> sessionController;
    Template<TimeController> timerTemplate;

    std::array<std::shared_ptr<IScoreType>, playerCount> playerScores;
    Ref<TimeController> timeController; // from StartTimer on

protected:
    enum class Looped { No, Yes };
    enum class Capture { Raw, Processed }; // the second leaves out the layer "SceneCapturerExcluded"

    void OnStart() final;

    // Each of these three comes once.
    virtual void Prepare() {}     // when the scene starts
    virtual void StartGame() = 0; // at Playing
    virtual void EndGame() {}     // at Ending; the music has stopped, and calls that were due are cancelled

    virtual void HandlePoseDetected(const PoseDetection&) {} // between the last two
    virtual void HandleTimeUp() { gameCore->EnterEnding(); }

    virtual int numberOfPlayers() const { return playerCount; } // whose scores are shown

    // `SetupScores<LivesScore>(true, 5)`: the arguments are those that follow the player's index.
    template <class Score, class... Arguments> void SetupScores(const Arguments&... arguments) {
        for (const int playerIndex : bothPlayers) {
            playerScores[playerIndex] = std::make_shared<Score>(playerIndex, arguments...);
            if (playerIndex < numberOfPlayers())
                sessionController->GetScoreController(playerIndex)->SetScore(playerScores[playerIndex], true);
        }
    }

    int ScoreOf(int playerIndex) const { return playerScores[playerIndex]->value(); }

    // Only while the game is played: what is shown at its end is what was saved.
    void ChangeScore(int playerIndex, int delta, std::optional<glm::vec2> position = {});

    void SetScore(int playerIndex, int value); // for a score that is measured, not earned

    void StartTimer(int seconds);
    int defaultGameDuration() const { return gameCore->bestOfNMetagameConfig.defaultGameDuration; }

    void PlayMusic(
        const std::shared_ptr<AudioClip>& music, Looped looped = Looped::Yes, float volume = 1) const;
    void PlayEffect(const std::shared_ptr<AudioClip>& effect) const;

    // The picture by which this game is remembered. Only the first call counts.
    void TakeSalientThumbnail(Capture capture);

    glm::vec2 videoFrameSize() const; // of the camera's picture, in the world

    // Both elbows and both wrists, and so the hands.
    static bool AreArmsDetected(const PoseDetection& detection, int playerIndex);

private:
    void HandleState(PartyGameCore::GameState state);

    Lifetime play_;
    bool hasTakenSalientThumbnail_ = false;
};

} // namespace Bomblin
