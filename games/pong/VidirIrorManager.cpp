/*
 * Joins the states of the scene's parts when it starts: one subscription logs them, another
 * switches the frame counter and the adaptive quality with play, and a task waits for the first
 * play to describe the match in the session. All of them start from setupManager, which must be
 * set by then.
 */
#include "games/pong/VidirIrorManager.h"

#include "engine/async/CombineLatest.h"
#include "foundation/performance/AdaptiveQualitySettings.h"
#include "foundation/performance/FPSCounter.h"
#include "foundation/session/Session.h"
#include "gameframework/ingame/ARGameCore.h"
#include "games/pong/match/VidirIrorGamePlayManager.h"
#include "games/pong/setup/VidirIrorSetupManager.h"

namespace VidirIror {

using GameState = ARGameCore::GameState;

void VidirIrorManager::OnStart() {
    LogStates();
    setupManager->connectionManager->statistics.game = setupManager->arGameCore->activity;
    Forget(DescribeSession());
    setupManager->arGameCore->state.Subscribe(*this, [this](GameState state) {
        object().Find<FPSCounter>()->SetEnabled(state == GameState::Playing);
        object().Find<AdaptiveQualitySettings>()->SetEnabled(state == GameState::Playing);
    });
}

void VidirIrorManager::LogStates() {
    const VidirIrorSetupManager& setup = *setupManager;
    const AgoraManager& voice = *setup.bridge->agoraManager;
    // Each line shows the latest of all six values, so a change in one is logged beside the others
    // as they stood.
    CombineLatest(Values(setup.arGameCore->state), Values(setup.state()),
        Values(setup.connectionManager->state()), Values(setup.quantumRunnerManager->state()),
        Values(voice.state()), Values(voice.numberOfActiveRemoteUsers()))
        .Subscribe(*this, [](const auto& states) {
            const auto& [core, flow, connection, runner, chat, remoteUsers] = states;
            Logger::Log(fmt::format("VidirIrorManager: arGameCore={} setupManager={} photonConnection={} "
                                    "quantumRunner={} agora={}|{}",
                NameOf(core), NameOf(flow), NameOf(connection), NameOf(runner), NameOf(chat), remoteUsers));
        });
}

Task<void> VidirIrorManager::DescribeSession() {
    const Ref<ARGameCore> core = setupManager->arGameCore;
    // Waits for the first play alone; the config is read only after it, when the set-up has
    // settled who the opponent is.
    co_await First(Values(core->state).Where([](GameState state) { return state == GameState::Playing; }));
    co_await NextFrame();
    const VidirIrorSetupConfig& config = setupManager->setupConfig();
    core->session->isOpponentReplacedByComputer = config.isOpponentReplacedByComputer;
    core->session->vidirIrorGameMode = config.mode;
    // Handed over last, so that the statistics get a session that has both fields.
    setupManager->connectionManager->statistics.session = core->session;
}

void VidirIrorManager::EnablePostProcessing() { gamePlayManager->hasScreenEffects = true; }

void VidirIrorManager::DisablePostProcessing() { gamePlayManager->hasScreenEffects = false; }

} // namespace VidirIror
