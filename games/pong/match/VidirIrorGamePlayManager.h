#pragma once

#include "games/pong/match/MatchDisplays.h"
#include "games/pong/simulation/SimulationEvents.h"

class ScoreController;

namespace VidirIror {

class PhotonConnectionManager;
class QuantumRunnerManager;
class Simulation;
class VidirIrorGameEndManager;
class VidirIrorOverlayTextManager;

// Answers what happens in the match with sounds, effects, captions and scores, and chooses its end.
class VidirIrorGamePlayManager : public Component {
public:
    // Set by the scene
    Ref<QuantumRunnerManager> quantumRunnerManager;
    Ref<PhotonConnectionManager> connectionManager; // which has the ratings
    Ref<VidirIrorGameEndManager> gameEndManager;
    Ref<VidirIrorOverlayTextManager> overlayTextManager;
    Ref<AudioSourceManager> audioSourceManager;
    Ref<ScoreController> scoreController1, scoreController2; // of the players 0 and 1
    MatchDisplays displays;

    bool hasScreenEffects = true;

protected:
    void OnCreated() override;

private:
    void ShowRule();
    void ShowWhetherItStandsStill();
    void OnScoreChanged(const EventVidirIrorGamePlayerScoreChanged& event);
    void OnGamePointsChanged(const EventVidirIrorGamePlayerGamePointsChanged& event);
    void OnBallStateChanged(const EventVidirIrorBallStateChanged& event);
    void ShowWhoServes();
    void OnBallHitPaddle(const EventVidirIrorBallHitPaddle& event);
    void OnGameStateChanged(const EventVidirIrorGameStateChanged& event);
    void OnGameEnding();
    void SpreadRing(glm::vec3 position);

    const Simulation& simulation() const; // at the tick of the event
    const VidirIrorGame& game() const;
    int localPlayer() const;
    bool IsPractice() const;

    std::optional<int> waitingCaption_; // while it is shown
};

} // namespace VidirIror
