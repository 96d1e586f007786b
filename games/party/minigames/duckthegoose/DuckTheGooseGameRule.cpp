/*
 * Keeps the lives and decides when the game is over. Nests appear as players are first seen, and
 * each reports its hits to HandleNestHit, which takes a life and passes the new health on to the
 * bar and the nest. The game ends with the timer, or a while after a player's last life.
 */
#include "games/party/minigames/duckthegoose/DuckTheGooseGameRule.h"

#include "engine/audio/AudioSource.h"
#include "gameframework/ingame/AudioSourceManager.h"
#include "games/party/art/PartyLook.h"
#include "games/party/scores/LivesScore.h"

namespace Bomblin::DedoVuva {

void DuckTheGooseGameRule::Prepare() {
    PlayMusic(backgroundAudio, Looped::No, 0.65f);
    SetupScores<LivesScore>(true, config->startingLives);
}

void DuckTheGooseGameRule::StartGame() {
    StartTimer(config->gameDuration);
    for (int playerIndex = 0; playerIndex < config->numberOfPlayers; ++playerIndex) {
        spawnManagers[playerIndex]->playerIndex = playerIndex;
        spawnManagers[playerIndex]->gameConfig = config;
        spawnManagers[playerIndex]->StartSpawn();
    }
}

void DuckTheGooseGameRule::HandlePoseDetected(const PoseDetection& detection) {
    // Runs for each detection, but a player who has a nest gets no second one. Who is never seen
    // has none, and so cannot lose a life.
    for (const int playerIndex : bothPlayers)
        if (!playerNests_[playerIndex] && detection.GetPlayerPose(playerIndex))
            SpawnNest(playerIndex);
}

void DuckTheGooseGameRule::SpawnNest(int playerIndex) {
    NestBehaviour& nest =
        nestTemplates[playerIndex].InstantiateAt(noseNodes[playerIndex]->transform().position());
    nest.gameConfig = config;
    nest.SetConfig({playerIndex, noseNodes[playerIndex]});
    nest.onCollidedWithAttacker.Subscribe(
        *this, [this](int index, glm::vec2 position) { HandleNestHit(index, position); });
    nest.UpdatePercentageHealth(1);
    playerNests_[playerIndex] = nest;
}

void DuckTheGooseGameRule::HandleNestHit(int playerIndex, glm::vec2 position) {
    // The position is moved 0.4 towards the middle of the screen and a little down from the nest.
    ChangeScore(playerIndex, -1, position + glm::vec2(-SideOf(playerIndex) * 0.4f, -0.2f));
    const float health = static_cast<const LivesScore&>(*playerScores[playerIndex]).fraction();
    playerHealthBars[playerIndex]->UpdateProgress01(health);

    NestBehaviour& nest = *playerNests_[playerIndex];
    AudioSource& effects = *gameCore->audioSourceManager->soundEffect;
    // Has to come before SignalDestroyed, after which the nest ignores it; the last hit thus gets
    // both its signals.
    nest.SignalHit(effects);
    nest.UpdatePercentageHealth(health);
    if (const Ref<NestBehaviour>& other = playerNests_[OpponentOf(playerIndex)])
        other->SignalOpponentHit();
    if (config->startingLives < 1)
        return;

    if (ScoreOf(playerIndex) == 1)
        TakeSalientThumbnail(Capture::Raw);
    // Happens once per nest, as a destroyed one reports no more hits. Until the delay is over, the
    // other player can still be hit.
    if (ScoreOf(playerIndex) < 1) {
        nest.SignalDestroyed(effects);
        CallAfter(config->nestDestructionDuration, [this] { gameCore->EnterEnding(); });
    }
}

void DuckTheGooseGameRule::EndGame() {
    for (const Ref<AttackerSpawnManager>& spawner : spawnManagers)
        spawner->EndGame();
    for (const Ref<NestBehaviour>& nest : playerNests_)
        if (nest)
            nest->object().Destroy();
    object().Destroy();
}

} // namespace Bomblin::DedoVuva
