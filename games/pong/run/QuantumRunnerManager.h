#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "games/pong/network/PhotonConnectionConfig.h"
#include "games/pong/network/rooms/RoomMessages.h"
#include "games/pong/run/SimulationRun.h"

namespace VidirIror {

class OnlineRun;
class PhotonConnectionManager;
class RoomConnection;

enum class QuantumRunnerState { Pending, Starting, Started, Shutdown };

// Starts and stops the simulation of one match, alone or in the room that the connection has filled, and lets
// it go on in every frame.
class QuantumRunnerManager : public Component {
public:
    // Set by the scene
    Ref<PhotonConnectionManager> connectionManager; // needed online only
    std::function<VidirIrorInput(int player, VidirIrorGameMode mode)> pollInput;
    std::vector<VidirIrorRuntimePlayer> runtimePlayers {maxPlayerCount};

    const ReactiveProperty<QuantumRunnerState>& state() const { return state_; }
    const std::string& clientId() const { return clientId_; } // this machine's name in the match

    bool StartGame(
        const PhotonConnectionConfig& connectionConfig, const VidirIrorRuntimeConfig& runtimeConfig);
    void Shutdown();
    void Reset(); // after that, for another start

    // None before it has started. After its end it can still be looked at.
    const SimulationRun* run() const { return run_.get(); }
    void SendCommand(const Command& command); // as the local player, while it runs

    Event<> gameStarted;
    Event<> viewUpdated; // in every frame in which it has gone on

    // `runner.Listen<EventVidirIrorBallHitPaddle>(*this, [](const auto& hit) { ... })`
    template <class Kind> void Listen(CancellationToken owner, std::function<void(const Kind&)> handler) {
        eventRaised_.Subscribe(std::move(owner), [handler](const SimulationEvent& event) {
            if (const Kind* wanted = std::get_if<Kind>(&event))
                handler(*wanted);
        });
    }

protected:
    void OnFrame() override;
    void OnDestroyed() override { Shutdown(); }

private:
    bool StartOnline(
        const PhotonConnectionConfig& connectionConfig, const VidirIrorRuntimeConfig& runtimeConfig);
    void Receive(const RoomMessage& message);
    void OnMatchStarted(const MatchStarted& start);
    void OnGameStart(std::shared_ptr<SimulationRun> run, const std::vector<int>& localPlayers);
    void SetState(QuantumRunnerState newState);

    ReactiveProperty<QuantumRunnerState> state_;
    std::string clientId_;
    Event<SimulationEvent> eventRaised_;
    std::shared_ptr<SimulationRun> run_;
    std::shared_ptr<OnlineRun> onlineRun_; // the same, if it is one
    std::shared_ptr<RoomConnection> room_;
    Lifetime listening_;
    Lifetime waitingForStart_;
};

namespace QuantumRuntimeConfigUtils {
VidirIrorRuntimeConfig CloneWithRandomSeed(VidirIrorRuntimeConfig runtimeConfig);
}

} // namespace VidirIror
