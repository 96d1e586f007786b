#pragma once

#include "engine/async/Lifetime.h"
#include "engine/async/ReactiveProperty.h"
#include "engine/async/Task.h"
#include "foundation/catalogue/GameId.h"
#include "gameframework/ingame/CameraGameCore.h"
#include "games/party/core/BestOfNMetagameConfig.h"
#include "games/party/core/Players.h"

#include <array>
#include <string>

namespace Bomblin {

// Owns the life of one minigame. It shows the camera's picture, passes the poses on to the rule, and takes
// the game through its states, each of which comes once. In the end the session is saved with its video, and
// its picture joins the collage of the match. Another game takes another scene.
class PartyGameCore : public CameraGameCore {
public:
    // Set by the scene
    BestOfNMetagameConfig bestOfNMetagameConfig;
    bool useActivityDefaultThumbnailTiming = true;

    const ReactiveProperty<GameState>& state() const { return state_; }
    bool IsPlaying() const { return state_.value() == GameState::Playing; }

    bool isEndedByStopButton = false;

    std::array<int, playerCount> scores() const; // 0 for one that is not kept

    GameState gameState() const override { return state_.value(); }
    void OnInitialSetupDone() override;
    void StopGame(bool isTriggeredByStopButton) override;

    // For the rule, when the game is decided. Does nothing unless it is being played, so that two last hits
    // in one step end it once.
    void EnterEnding();

    // How good the pictures of a game tend to be: the best ones get into the collage.
    static int GetSaliencyScoreForGame(GameId gameId);

protected:
    void OnCreated() override;
    void OnStart() override;
    void HandleCameraFrame(const FrameInformation& frame) override;
    void RequestThumbnail(const std::string& path) override;
    void HandleSaved() override;
    void Conclude() override;

private:
    void HandleState(GameState newState);
    void StartGame();
    void EndGame();
    void FinishGame();

    ReactiveProperty<GameState> state_ {GameState::Initializing};
    Lifetime tracking_; // as long as poses are counted
};

} // namespace Bomblin
