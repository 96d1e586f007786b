#pragma once

#include "games/pong/match/MatchDisplays.h"

class CompetitiveSessionController;

namespace VidirIror {

class QuantumRunnerManager;
class VidirIrorPlayersConfigManager;

// Fits the scene to a match that has started: from which end it is seen, whose lives stand where, and under
// which names it is saved.
class VidirIrorGameSetupManager : public Component {
public:
    // Set by the scene
    Ref<QuantumRunnerManager> quantumRunnerManager;
    Ref<VidirIrorPlayersConfigManager> playersConfigManager;
    Ref<CompetitiveSessionController> competitiveSessionController; // none in practice
    Court court;
    MatchDisplays displays;

protected:
    void OnCreated() override;

private:
    void FitScene();
    void NamePlayers(int localPlayerId);
    void ShowLives(
        VidirIrorLifeManager& lives, int playerId, VidirIrorLifeManager::AnimationDirection direction);
};

} // namespace VidirIror
