/*
 * Decides when and why a match is over, then winds it up. Changes of the game, connection and
 * runner states all lead to the same check, and the game play manager can also trigger an end
 * directly; the first trigger wins. It records the final state and starts two tasks side by side.
 * One fades the music, shows a caption and stops the game; the other tells the opponent, then
 * shuts down the runner and, after a disconnection, the connection.
 */
#include "games/pong/match/VidirIrorGameEndManager.h"

#include "engine/audio/AudioSource.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/ingame/AudioSourceManager.h"
#include "games/pong/PongText.h"
#include "games/pong/VidirIrorGameStateBridge.h"
#include "games/pong/match/VidirIrorOverlayTextManager.h"
#include "games/pong/network/PhotonConnectionManager.h"
#include "games/pong/run/QuantumRunnerManager.h"

namespace VidirIror {

namespace {

using FinalState = PhotonConnectionStatistics::FinalState;
using GameState = ARGameCore::GameState;
using ScreenType = VidirIrorGameEndManager::ScreenType;
using TextSize = VidirIrorOverlayTextManager::TextSize;

constexpr float secondsBeforeText = 0.5f, secondsWithText = 2.5f, secondsWithoutText = 1;
// At 60 frames per second this gives the command half a second to go out before the runner shuts
// down.
constexpr int framesForLastCommand = 30;

struct EndScreen {
    FinalState finalState;
    // Null means no caption, which also shortens the wait in ShowEnd.
    const char* textKey = nullptr;
    TextSize textSize = TextSize::Small;
};

EndScreen Describe(ScreenType screenType) {
    switch (screenType) {
    case ScreenType::NoEndScreen:
        return {FinalState::GameEnded};
    case ScreenType::LocalPlayerWin:
        return {FinalState::GameEnded, "vidir_iror_you_win", TextSize::Large};
    case ScreenType::LocalPlayerLose:
        return {FinalState::GameEnded, "vidir_iror_you_lose", TextSize::Large};
    case ScreenType::LocalPlayerDisconnected:
        return {FinalState::LocalPlayerDisconnected, "vidir_iror_disconnected"};
    case ScreenType::LocalPlayerTriggeredEnd:
        return {FinalState::GameEndedByStopButtonOrApplicationPause};
    case ScreenType::OpponentDisconnected:
    case ScreenType::OpponentTriggeredEnd:
        return {FinalState::OpponentDisconnected, "vidir_iror_opponent_disconnected"};
    }
    throw std::out_of_range("screenType");
}

} // namespace

void VidirIrorGameEndManager::OnStart() {
    // The new value is ignored: FindEnd reads all three states afresh, so it doesn't matter which
    // of them changed.
    const auto watch = [this](const auto&) {
        if (const std::optional<ScreenType> end = FindEnd())
            TriggerEndGame(*end);
    };
    arGameCore->state.Subscribe(*this, watch);
    connectionManager->state().Subscribe(*this, watch);
    quantumRunnerManager->state().Subscribe(*this, watch);
}

// While the scene is taken apart, the others may have gone already.
std::optional<ScreenType> VidirIrorGameEndManager::FindEnd() const {
    if (!arGameCore || !connectionManager || !quantumRunnerManager)
        return std::nullopt;
    const GameState gameState = arGameCore->state.value();
    // Checked before the connection, so that one which closes along with the game still counts as
    // the player's own stop.
    if (gameState == GameState::Ending || gameState == GameState::Ended)
        return ScreenType::LocalPlayerTriggeredEnd;
    if (gameState != GameState::Playing)
        return std::nullopt;
    // The connection is asked before the runner because it knows the reason. If both are down
    // since the opponent left, asking the runner first would report a local disconnection.
    if (connectionManager->state().value() == PhotonConnectionState::Shutdown) {
        const PhotonShutdownReason reason = connectionManager->shutdownReason();
        // These two reasons don't count as a disconnection, so no end is reported, whatever state
        // the runner is in.
        if (reason == PhotonShutdownReason::OnDestroy || reason == PhotonShutdownReason::Exit)
            return std::nullopt;
        return reason == PhotonShutdownReason::OpponentLeftRoom ? ScreenType::OpponentDisconnected
                                                                : ScreenType::LocalPlayerDisconnected;
    }
    if (quantumRunnerManager->state().value() == QuantumRunnerState::Shutdown)
        return ScreenType::LocalPlayerDisconnected;
    return std::nullopt;
}

void VidirIrorGameEndManager::TriggerEndGame(ScreenType screenType) {
    if (isEndingOrEnded_)
        return;
    // Set before the tasks start, because their shutdowns can change the watched states and so
    // lead back into this method.
    isEndingOrEnded_ = true;
    connectionManager->statistics.SetFinalState(Describe(screenType).finalState);
    Forget(ShutdownQuantumAndPhotonConnection(screenType));
    Forget(ShowEnd(screenType));
}

Task<void> VidirIrorGameEndManager::ShowEnd(ScreenType screenType) {
    const EndScreen screen = Describe(screenType);
    if (const Ref<AudioSourceManager>& audio = arGameCore->audioSourceManager)
        Forget(audio->backgroundAudio->FadeOut(secondsWithoutText));
    co_await Delay(secondsBeforeText);
    if (screen.textKey)
        overlayTextManager->SetText({PongText(screen.textKey).Text(), screen.textSize});
    // With a caption the game stops after 0.5 + 2.5 = 3 seconds, without one after 0.5 + 1 = 1.5,
    // when the one-second fade of the music is over too.
    co_await Delay(screen.textKey ? secondsWithText : secondsWithoutText);
    // If the player has stopped the game in the meantime, it is no longer Playing and must not be
    // stopped again.
    if (arGameCore->state.value() == GameState::Playing)
        arGameCore->StopGame(false);
}

// After a match that was played out, the room stays: friends go on talking over the summary.
Task<void> VidirIrorGameEndManager::ShutdownQuantumAndPhotonConnection(ScreenType screenType) {
    // An end can come out of a runner event by way of the game play manager. Waiting a frame lets
    // that callback return before the runner is shut down.
    co_await NextFrame();
    const VidirIrorSetupConfig setup = bridge->setupConfig.value();
    const bool hasOpponent = setup.isPlayOnline() && !setup.isOpponentReplacedByComputer;
    // A runner that is already down can't carry the command, so both the command and the wait for
    // it are skipped.
    if (hasOpponent && quantumRunnerManager->state().value() != QuantumRunnerState::Shutdown) {
        quantumRunnerManager->SendCommand(VidirIrorTriggerEndGameCommand());
        Logger::Log("VidirIrorGameEndManager: Sent VidirIrorTriggerEndGameCommand to tell opponents that "
                    "local player has ended game");
        co_await Frames(framesForLastCommand);
    }
    quantumRunnerManager->Shutdown();
    // Only the two disconnected types close the connection here, each passing on its reason; the
    // other five leave it as it is.
    if (screenType == ScreenType::LocalPlayerDisconnected)
        connectionManager->Shutdown(PhotonShutdownReason::Disconnected);
    else if (screenType == ScreenType::OpponentDisconnected)
        connectionManager->Shutdown(PhotonShutdownReason::OpponentLeftRoom);
}

} // namespace VidirIror
