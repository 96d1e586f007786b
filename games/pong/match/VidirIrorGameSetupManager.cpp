/*
 * Prepares the court and the summary for a match. While the runner is starting, the players get
 * provisional names; once the game has started, the run says which player is local, and the
 * viewing end, the lives and the final names follow from that. On the court the local player's
 * lives are at the left whatever the player's number, whereas the summary goes by number.
 */
#include "games/pong/match/VidirIrorGameSetupManager.h"

#include "engine/render/components/TextRenderer.h"
#include "engine/scene/SceneObject.h"
#include "gameframework/ingame/CompetitiveSessionController.h"
#include "games/pong/PongText.h"
#include "games/pong/network/VidirIrorPlayersConfigManager.h"
#include "games/pong/run/QuantumRunnerManager.h"

namespace VidirIror {

using AnimationDirection = VidirIrorLifeManager::AnimationDirection;

void VidirIrorGameSetupManager::OnCreated() {
    // The summary of a match that never begins has names too.
    quantumRunnerManager->state().Subscribe(*this, [this](QuantumRunnerState state) {
        // The local number is read from the run only after the start, so 0 is assumed here and
        // FitScene names the players again later.
        if (state == QuantumRunnerState::Starting && competitiveSessionController)
            NamePlayers(0);
    });
    quantumRunnerManager->gameStarted.Subscribe(*this, [this] { FitScene(); });
}

void VidirIrorGameSetupManager::FitScene() {
    const SimulationRun& run = *quantumRunnerManager->run();
    const int localPlayerId = run.localPlayer();
    const bool isPractice = run.newest().GetGameMode() == VidirIrorGameMode::Practice;
    court.LookFromEndOf(localPlayerId);
    displays.scoreboardRightLabel->object().SetActive(isPractice);
    ShowLives(*displays.leftLifeController, localPlayerId, AnimationDirection::LeftToRight);
    // Practice has no opponent whose lives could be shown, and no session controller, which
    // NamePlayers needs.
    if (isPractice)
        return;
    ShowLives(*displays.rightLifeController, 1 - localPlayerId, AnimationDirection::RightToLeft);
    NamePlayers(localPlayerId);
}

void VidirIrorGameSetupManager::ShowLives(
    VidirIrorLifeManager& lives, int playerId, AnimationDirection direction) {
    const Simulation& simulation = quantumRunnerManager->run()->newest();
    const int total = simulation.GetGameSpec().gamePlaySpec.numberOfGamePointsToEnd;
    lives.object().SetActive(true);
    // The order counts: the id picks the colour and the total creates the dots, and
    // SetNumberOfLives paints with both.
    lives.SetPlayerId(playerId);
    lives.SetTotalNumberOfLives(total, direction);
    // Each point of the other player costs a life: with 5 in total and 2 points against, 3 are
    // left.
    lives.SetNumberOfLives(total - simulation.state().vidirIrorGame.players[1 - playerId].gamePoints);
}

// In the summary, player 0 is the left one.
void VidirIrorGameSetupManager::NamePlayers(int localPlayerId) {
    const auto nameOr = [](const VidirIrorPlayerConfig& player, const char* key) {
        return player.screenName.empty() ? PongText(key).Text() : player.screenName;
    };
    const VidirIrorPlayersConfig& players = playersConfigManager->playersConfig().value();
    const std::string local = nameOr(players.localPlayerConfig, "vidir_iror_online_mode_summary_you");
    // Without a remote player, a default config takes its place and goes through the same fallback
    // as an empty name.
    const std::string opponent = nameOr(players.remotePlayerConfig.value_or(VidirIrorPlayerConfig()),
        "vidir_iror_online_mode_summary_opponent");

    CompetitiveSessionController& session = *competitiveSessionController;
    // If the local player is number 1, the opponent's name goes to the left and the local one to
    // the right. All three fields have to change together, or the summary would credit the wrong
    // side.
    session.leftIsLocal = localPlayerId == 0;
    session.overrideLeftPlayerName = session.leftIsLocal ? local : opponent;
    session.overrideRightPlayerName = session.leftIsLocal ? opponent : local;
}

} // namespace VidirIror
