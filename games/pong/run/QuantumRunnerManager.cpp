/*
 * Takes one match through Pending, Starting, Started and Shutdown, and back to Pending by Reset. A
 * local match starts within StartGame; an online one asks the room and starts when MatchStarted
 * comes back. Both meet in OnGameStart, after which OnFrame advances the run and passes its events
 * on to the listeners. Messages from the room reach the run through Receive, where an error shuts
 * the match down.
 */
#include "games/pong/run/QuantumRunnerManager.h"

#include "engine/core/Random.h"
#include "engine/core/SteadySeconds.h"
#include "foundation/configuration/Utils.h"
#include "games/pong/network/PhotonConnectionManager.h"
#include "games/pong/run/LocalRun.h"
#include "games/pong/run/OnlineRun.h"

#include <numeric>

namespace VidirIror {

// The rules are not part of the configuration that is sent, so each machine makes its own, and
// they must be equal for the states to agree.
static Simulation MakeSimulation(const VidirIrorRuntimeConfig& config) {
    SimulationRules rules = SpacePongRules();
    rules.allowsDebugCommands = !Utils::isProduction(); // builds of the two kinds never share a lobby
    return Simulation(config, rules);
}

VidirIrorRuntimeConfig QuantumRuntimeConfigUtils::CloneWithRandomSeed(VidirIrorRuntimeConfig runtimeConfig) {
    // Shifts an unsigned number into the signed range, in 64 bits so that nothing overflows: 0
    // becomes -2,147,483,648.
    runtimeConfig.seed = std::int32_t(std::int64_t(Rng().Below(UINT32_MAX)) + INT32_MIN);
    return runtimeConfig;
}

// Online, true means only that the match has been asked for; gameStarted tells when it runs. After
// a Shutdown it returns false until Reset.
bool QuantumRunnerManager::StartGame(
    const PhotonConnectionConfig& connectionConfig, const VidirIrorRuntimeConfig& runtimeConfig) {
    if (state_.value() != QuantumRunnerState::Pending)
        return false;
    if (connectionConfig.isPlayOnline())
        return StartOnline(connectionConfig, runtimeConfig);
    if (connectionConfig.mode != PhotonConnectionConfig::Mode::Local)
        return false;

    clientId_ = "LOCALDEBUG";
    SetState(QuantumRunnerState::Starting);
    // All players are at this machine: 2 expected ones give 0 and 1.
    std::vector<int> players(connectionConfig.expectedNumberOfPlayers);
    std::iota(players.begin(), players.end(), 0);
    OnGameStart(std::make_shared<LocalRun>(MakeSimulation(runtimeConfig), int(players.size())), players);
    return true;
}

bool QuantumRunnerManager::StartOnline(
    const PhotonConnectionConfig& connectionConfig, const VidirIrorRuntimeConfig& runtimeConfig) {
    const std::shared_ptr<RealtimeClient>& client = connectionManager->client();
    const bool isInRoom = client && client->room();
    if (!isInRoom || std::ssize(client->room()->players) != connectionConfig.expectedNumberOfPlayers) {
        Logger::LogError(fmt::format(
            "QuantumRunnerManager: Failed to start game, InRoom={} PlayerCount={} ExpectedPlayerCount={}",
            isInRoom, isInRoom ? std::to_string(client->room()->players.size()) : "",
            connectionConfig.expectedNumberOfPlayers));
        return false;
    }
    clientId_ = PhotonClientIdProvider::CreateClientId(connectionConfig.clientIdProvider, *client);
    Logger::Log("QuantumRunnerManager: Starting as client " + clientId_);
    listening_ = Lifetime();
    // Listens before it asks, so that the answer cannot be missed.
    client->matchMessageReceived.Subscribe(
        listening_, [this](const RoomMessage& message) { Receive(message); });
    room_ = client->connection();
    room_->StartMatch(runtimeConfig.ToBytes());
    // Ended by OnGameStart or Shutdown, whichever comes first.
    waitingForStart_ = Lifetime();
    Forget(connectionManager->GiveUpOpponentLater(waitingForStart_));
    SetState(QuantumRunnerState::Starting);
    return true;
}

// A match that cannot go on ends as if the connection were lost.
void QuantumRunnerManager::Receive(const RoomMessage& message) try {
    // Ticks and clock samples that come before the start find no run and are passed over.
    if (const auto* start = std::get_if<MatchStarted>(&message))
        OnMatchStarted(*start);
    else if (const auto* diverged = std::get_if<MatchDiverged>(&message))
        throw std::runtime_error(fmt::format("The players' states differ at tick {}", diverged->tick));
    else if (const auto* tick = std::get_if<ConfirmedTick>(&message); tick && onlineRun_)
        onlineRun_->Receive(*tick);
    else if (const auto* sample = std::get_if<ClockSample>(&message); sample && onlineRun_)
        onlineRun_->Receive(*sample);
} catch (const std::runtime_error& error) {
    // Whatever runtime_error the handlers above throw ends here: a bad start, differing states, or
    // a tick that doesn't follow. Other exceptions pass through.
    Logger::LogError(std::string("QuantumRunnerManager: ") + error.what());
    Logger::Log("QuantumRunnerManager: OnGameDestroyed");
    Shutdown();
}

// Both play with the configuration that comes back, which is player 0's.
void QuantumRunnerManager::OnMatchStarted(const MatchStarted& start) {
    // A second start, or one that comes after Shutdown, changes nothing.
    if (state_.value() != QuantumRunnerState::Starting)
        return;
    const std::optional<VidirIrorRuntimeConfig> config = VidirIrorRuntimeConfig::FromBytes(start.config);
    if (!config || config->gameMode != VidirIrorGameMode::PlayerVsPlayer
        || start.playerCount != maxPlayerCount)
        throw std::runtime_error("The match is not one that can be played here");
    onlineRun_ = std::make_shared<OnlineRun>(room_, start, MakeSimulation(*config));
    onlineRun_->onResynchronised = [this] {
        Logger::Log(fmt::format("QuantumRunnerManager: Detected Resync. Verified tick: {}",
            run_->confirmed().state().tickNumber));
    };
    OnGameStart(onlineRun_, {start.ownIndex});
}

void QuantumRunnerManager::OnGameStart(
    std::shared_ptr<SimulationRun> run, const std::vector<int>& localPlayers) {
    Logger::Log("QuantumRunnerManager: OnGameStart");
    waitingForStart_.End();
    run_ = std::move(run);
    // Set before any command or tick, so that no event is lost. The listeners belong to the
    // manager, not to the run, and so stay for the next match.
    run_->onEvent = [this](const SimulationEvent& event) { eventRaised_.Raise(event); };
    for (const int player : localPlayers) {
        if (player < std::ssize(runtimePlayers))
            run_->SendCommand(player, runtimePlayers[player]);
    }
    // Comes before gameStarted, because SendCommand drops everything in any other state, and a
    // handler may want to send.
    SetState(QuantumRunnerState::Started);
    gameStarted.Raise();
}

// The server's clock knows no pause and no slow machine.
void QuantumRunnerManager::OnFrame() {
    if (state_.value() != QuantumRunnerState::Started)
        return;
    const VidirIrorGameMode mode = run_->confirmed().GetGameMode();
    const double seconds = onlineRun_ ? SteadySeconds() : Now().gameSeconds();
    // The run decides how often this is called: a local one asks each player once per tick, an
    // online one asks only its own player, once per frame.
    run_->Advance(seconds, [&](int player) { return pollInput(player, mode).ToBytes(); });
    viewUpdated.Raise();
}

void QuantumRunnerManager::SendCommand(const Command& command) {
    if (state_.value() == QuantumRunnerState::Started)
        run_->SendCommand(run_->localPlayer(), command);
}

// Can be called again without harm to the room, which is told to stop only once. It keeps run_, so
// that the last state can still be shown.
void QuantumRunnerManager::Shutdown() {
    listening_.End();
    waitingForStart_.End();
    if (room_)
        room_->StopMatch();
    room_.reset();
    SetState(QuantumRunnerState::Shutdown);
}

void QuantumRunnerManager::Reset() {
    if (state_.value() != QuantumRunnerState::Shutdown)
        return;
    run_.reset();
    // Has to go along with run_: OnFrame chooses its clock by it, and a local match that followed
    // would otherwise run through pauses.
    onlineRun_.reset();
    SetState(QuantumRunnerState::Pending);
}

void QuantumRunnerManager::SetState(QuantumRunnerState newState) {
    // Setting the same state again is left out, so a repeated Shutdown doesn't set it anew.
    if (state_.value() != newState)
        state_.Set(newState);
}

} // namespace VidirIror
