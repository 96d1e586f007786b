/*
 * Names the stages of a connection and the reasons for its end. The stages are compared with < and
 * >=, so their order must be kept.
 */
#pragma once

namespace VidirIror {

enum class PhotonConnectionState {
    Pending,
    Connecting,
    Connected,
    JoiningOrCreatingRoom,
    WaitingForPlayers,
    WaitingForAnnounceReady,
    Started,
    Shutdown,
};

// The names reach the analytics.
enum class PhotonShutdownReason {
    NoError,
    OnDestroy,
    Exit,
    Disconnected,
    LocalPlayerLeftRoom,
    OpponentLeftRoom,
    FailedToSetCustomProperties,
    FailedToJoinOrCreateRoom,
    FailedToLeaveRoom,
    UnexpectedState,
};

} // namespace VidirIror
