/*
 * Collects what is known about a connection until it is reported. The manager fills the public
 * fields and passes on each change of state, from which the private times are derived; whoever
 * knows the outcome calls SetFinalState.
 */
#pragma once

#include "engine/async/ReactiveProperty.h"
#include "games/pong/network/PhotonConnectionConfig.h"
#include "games/pong/network/PhotonConnectionState.h"
#include "games/pong/network/rooms/RealtimeClient.h"

class ActivityBase;
class Session;

namespace VidirIror {

// How one connection went. It is reported once, when its outcome is known.
class PhotonConnectionStatistics {
public:
    enum class FinalState {
        GameEnded,
        GameEndedByStopButtonOrApplicationPause,
        LocalPlayerDisconnected,
        OpponentDisconnected,
        Shutdown,
    };

    // Keeps a reference, so the config must outlive this object and is read as it stands at the
    // time of the report.
    explicit PhotonConnectionStatistics(const ReactiveProperty<PhotonConnectionConfig>& config)
        : connectionConfig_(config) {}

    std::shared_ptr<ActivityBase> game;
    std::shared_ptr<Session> session;
    std::string photonCloudRegion;
    // Empty while the current lobby isn't among those listed; its counts are then reported as 0.
    std::optional<LobbyStatistic> lobbyStatistic;
    int joinOrCreateRoomCallCount = 0;
    int recoverFromDisconnectCount = 0;
    float localPlayerRating = 0;
    float opponentRating = 0;

    int lobbyRoomCount() const { return lobbyStatistic ? lobbyStatistic->roomCount : 0; }

    void UpdateState(PhotonConnectionState state, PhotonShutdownReason shutdownReason);
    void SetFinalState(FinalState finalState); // only the first counts
    double ComputeTimeSinceLastState() const;
    Json analyticsProperties() const;

private:
    std::string_view FinalStateName() const;

    const ReactiveProperty<PhotonConnectionConfig>& connectionConfig_;
    std::optional<double> lastStateUpdateTime_; // in real seconds, as the others
    double timeToGetConnected_ = 0;
    double timeToJoinOrCreateRoom_ = 0;
    double timeToWaitForEnoughPlayers_ = 0;
    double timeSinceStarted_ = 0;
    PhotonConnectionState state_ = PhotonConnectionState::Pending;
    PhotonShutdownReason shutdownReason_ = PhotonShutdownReason::NoError;
    // Empty until an outcome is set, and emptied again by Pending.
    std::optional<FinalState> finalState_;
};

} // namespace VidirIror
