/*
 * Turns changes of state into durations and a single report per connection. UpdateState books the
 * time since the previous change under the state just entered, and SetFinalState fixes the outcome
 * and sends the report. Pending clears the outcome, which opens the way for the next report.
 */
#include "games/pong/network/PhotonConnectionStatistics.h"

#include "engine/core/Time.h"
#include "foundation/analytics/PongEvents.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/session/Session.h"

namespace VidirIror {

void PhotonConnectionStatistics::UpdateState(
    PhotonConnectionState state, PhotonShutdownReason shutdownReason) {
    state_ = state;
    shutdownReason_ = shutdownReason;
    // Taken before the time stamp is renewed below. If Connecting began at 10.0 and Connected
    // comes at 11.5, timeToGetConnected_ becomes 1.5.
    const double seconds = ComputeTimeSinceLastState();
    if (state == PhotonConnectionState::Pending)
        finalState_.reset();
    else if (state == PhotonConnectionState::Connected)
        timeToGetConnected_ = seconds;
    else if (state == PhotonConnectionState::WaitingForPlayers)
        timeToJoinOrCreateRoom_ = seconds;
    else if (state == PhotonConnectionState::WaitingForAnnounceReady)
        timeToWaitForEnoughPlayers_ = seconds;
    else if (state == PhotonConnectionState::Shutdown && shutdownReason != PhotonShutdownReason::NoError)
        SetFinalState(FinalState::Shutdown);
    lastStateUpdateTime_ = Now().realSeconds();
}

void PhotonConnectionStatistics::SetFinalState(FinalState finalState) {
    // After GameEnded, a Shutdown that follows is ignored and nothing is sent twice.
    if (finalState_)
        return;
    if (state_ == PhotonConnectionState::Started)
        timeSinceStarted_ = ComputeTimeSinceLastState();
    finalState_ = finalState;
    // An offline game keeps its outcome but sends nothing.
    if (connectionConfig_.value().isPlayOnline())
        Analytics::TrackPhotonConnection(game.get(), session.get(), analyticsProperties());
}

double PhotonConnectionStatistics::ComputeTimeSinceLastState() const {
    // Before the first update there is nothing to measure from, so the result is 0.
    return lastStateUpdateTime_ ? Now().realSeconds() - *lastStateUpdateTime_ : 0;
}

std::string_view PhotonConnectionStatistics::FinalStateName() const {
    // An empty optional also differs from Shutdown, and gives an empty name.
    if (finalState_ != FinalState::Shutdown)
        return finalState_ ? NameOf(*finalState_) : "";
    switch (shutdownReason_) {
    case PhotonShutdownReason::NoError:
    case PhotonShutdownReason::OnDestroy:
    case PhotonShutdownReason::Exit:
        return NameOf(FinalState::Shutdown);
    case PhotonShutdownReason::OpponentLeftRoom:
        return NameOf(FinalState::OpponentDisconnected);
    // The remaining reasons, among them UnexpectedState and the failures to join, count against
    // the local side.
    default:
        return NameOf(FinalState::LocalPlayerDisconnected);
    }
}

Json PhotonConnectionStatistics::analyticsProperties() const {
    const PhotonConnectionConfig& config = connectionConfig_.value();
    // If both codes are present, the one for inviting is reported.
    const auto& code =
        config.invitationCodeForInvite ? config.invitationCodeForInvite : config.invitationCodeForJoin;
    return {
        {"final_state", FinalStateName()},
        {"photon_shutdown_reason", NameOf(shutdownReason_)},
        {"connection_mode", NameOf(config.mode)},
        {"photon_app_version", config.photonAppVersion()},
        {"photon_region", photonCloudRegion},
        {"lobby_name", config.lobbyName()},
        {"invitation_code", code ? code->invitationCode : ""},
        {"time_to_get_connected", timeToGetConnected_},
        {"time_to_join_or_create_room", timeToJoinOrCreateRoom_},
        {"time_to_wait_for_enough_players", timeToWaitForEnoughPlayers_},
        {"time_since_started", timeSinceStarted_},
        {"lobby_room_count", lobbyRoomCount()},
        {"lobby_player_count", lobbyStatistic ? lobbyStatistic->playerCount : 0},
        {"join_or_create_room_call_count", joinOrCreateRoomCallCount},
        {"recover_from_disconnect_count", recoverFromDisconnectCount},
        {"local_player_rating", localPlayerRating},
        {"opponent_rating", opponentRating},
    };
}

} // namespace VidirIror
