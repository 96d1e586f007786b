#pragma once

#include "engine/core/RealTimeLimits.h"
#include "engine/scene/Component.h"
#include "foundation/common/AsyncMessageBroker.h"
#include "games/pong/GuardedState.h"
#include "games/pong/network/PhotonConnectionStatistics.h"
#include "games/pong/network/UserEloRatingManager.h"

namespace VidirIror {

// Takes the player to a room with an opponent in it: connects, finds the room, waits until it is full and all
// are ready. After every change, and in every frame while it waits, it checks its state against the real
// connection, and shuts down with a reason if the two differ.
class PhotonConnectionManager : public Component {
public:
    using State = PhotonConnectionState;
    using ShutdownReason = PhotonShutdownReason;
    enum class RoomEvent { PlayerEnteredRoom, PlayerLeftRoom, RemotePlayerPropertiesUpdate, JoinedRoom };

    ReactiveProperty<PhotonConnectionConfig> connectionConfig;
    std::vector<std::string> expectedPlayerCustomPropertyKeys; // a player without them is not all there yet
    UserEloRatingManager userEloRatingManager;
    PhotonConnectionStatistics statistics {connectionConfig};
    AsyncMessageBroker<RoomEvent> events;

    const ReactiveProperty<State>& state() const { return state_; }
    ShutdownReason shutdownReason() const { return shutdownReason_; }
    const std::shared_ptr<RealtimeClient>& client() const { return client_; } // none without a connection

    void EnsureConnect(); // in an online mode; it leaves a room that it is in

    // From wherever it is until all players are there.
    Task<bool> EnsureWaitForPlayers(CancellationToken cancellation);
    // From there until all are ready.
    Task<bool> AnnounceReady(CancellationToken cancellation);

    // For an answer that is due at once: if it doesn't come, the opponent counts as gone.
    Task<void> GiveUpOpponentLater(CancellationToken waiting);
    float secondsToAnswer = HasRealTimeLimits() ? 15 : 1e9f;

    void Shutdown(ShutdownReason reason);
    void ShutdownAndReset(); // so that it can connect again

protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override { Shutdown(ShutdownReason::OnDestroy); }

private:
    struct Verdict {
        State state;
        ShutdownReason reason = ShutdownReason::Disconnected;
    };

    bool SetState(State newState);
    bool TransitState(State from, State to);
    bool ExpectState(State expected) const;
    void ValidateState();
    Verdict ComputeValidState() const;
    Verdict ValidStateOutsideOfRoom(ShutdownReason reason) const;
    Task<bool> WaitForTransitState(State from, State to, CancellationToken cancellation);
    Task<bool> WatchAndValidateState(
        State watched, std::function<bool()> isDone, CancellationToken cancellation);

    bool IsConnected() const { return client_ && client_->isConnected(); }
    bool IsInRoom() const { return IsConnected() && client_->room(); }
    bool IsInCorrectRoom() const;
    bool IsInRoomWithExpectedPlayers() const;
    std::vector<RoomPlayer> Players() const;
    int CountReadyPlayers() const;

    Task<bool> Connect();
    bool ConnectUsingAppSettings();
    void ListenToService();
    void ListenToRoom();
    Task<void> ChooseRegion(CancellationToken connection);
    void UpdateLobbyStatistic();
    void LogPlayer(const std::string& what, const RoomPlayer& player) const;

    bool CanShutdown() const { return state_.value() != State::Pending && state_.value() != State::Shutdown; }
    Task<bool> PerformWithRetry(std::string name, std::function<Task<bool>()> operation,
        CancellationToken cancellation, int trialLimit);
    Task<bool> TryToWaitForPlayers(CancellationToken cancellation);
    Task<bool> JoinOrCreateRoom();
    Task<bool> RunMatchmaking(float rating);
    Task<bool> WaitForPlayers(CancellationToken cancellation);
    bool StartGame();

    GuardedState<State> state_ {"PhotonConnectionManager"};
    ShutdownReason shutdownReason_ = ShutdownReason::NoError;
    std::shared_ptr<RealtimeClient> client_;
    std::vector<LobbyStatistic> lobbyStatistics_; // of this game
    PhotonConnectionConfig::Mode connectionModeWhenJoinRoom_ = PhotonConnectionConfig::Mode::Invalid;
    AsyncMessageBroker<bool> joinRoomResult_;
    Event<> checkIsDue_; // in every frame, and for each change of the room: several may come in one frame
    Lifetime matchmaking_;
};

} // namespace VidirIror
