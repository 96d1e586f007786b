/*
 * Declares the Pong events: the start of a game, the connection, the player's profile, inviting
 * and joining a friend, automatic matching, setup and chat. Apart from the first three, they carry
 * no values, so the event name alone tells what happened. A step and its outcomes are therefore
 * separate events, and a new outcome needs a declaration of its own.
 */
#pragma once

#include "foundation/analytics/TrackedEvent.h"
#include "foundation/session/VidirIrorGameMode.h"

class ActivityBase;
class Session;

// Pong, most of all the way to an opponent.
namespace Analytics {

// A function, because the mode has to be turned into two names first.
void TrackVidirIrorStartGame(VidirIrorGameMode mode);
// Has a message to explain the error, which the invite and join errors below do without.
constexpr TrackedEvent<Text> TrackVidirIrorSaveProfileError {"vidir_iror_save_profile_error", "message"};

// Game and session may be missing. The properties are those of the connection.
constexpr TrackedEvent<const ActivityBase*, const Session*, Json> TrackPhotonConnection {"photon_connection"};

constexpr TrackedEvent<> TrackVidirIrorEnterPlayOnlineView {"vidir_iror_enter_play_online_view"};
constexpr TrackedEvent<> TrackVidirIrorTapProfileView {"vidir_iror_tap_profile_view"};
constexpr TrackedEvent<> TrackVidirIrorEnterProfileView {"vidir_iror_enter_profile_view"};
// Saving has three possible outcomes: success, a duplicated name, and the error with a message
// declared further up.
constexpr TrackedEvent<> TrackVidirIrorSaveProfile {"vidir_iror_save_profile"};
constexpr TrackedEvent<> TrackVidirIrorSaveProfileSucceeded {"vidir_iror_save_profile_succeeded"};
constexpr TrackedEvent<> TrackVidirIrorSaveProfileDuplicatedName {"vidir_iror_save_profile_duplicated_name"};
// The inviting side: a code is generated and may be copied, then the invitation succeeds, needs an
// update or fails.
constexpr TrackedEvent<> TrackVidirIrorEnterInviteView {"vidir_iror_enter_invite_view"};
constexpr TrackedEvent<> TrackVidirIrorInviteCodeGenerated {"vidir_iror_invite_code_generated"};
constexpr TrackedEvent<> TrackVidirIrorCopyInviteCode {"vidir_iror_copy_invite_code"};
constexpr TrackedEvent<> TrackVidirIrorInviteSucceeded {"vidir_iror_invite_succeeded"};
constexpr TrackedEvent<> TrackVidirIrorInviteUpdateRequired {"vidir_iror_invite_update_required"};
constexpr TrackedEvent<> TrackVidirIrorInviteError {"vidir_iror_invite_error"};
// The joining side mirrors the inviting one, with an invalid code as an additional outcome.
constexpr TrackedEvent<> TrackVidirIrorEnterJoinView {"vidir_iror_enter_join_view"};
constexpr TrackedEvent<> TrackVidirIrorJoinStart {"vidir_iror_join_start"};
constexpr TrackedEvent<> TrackVidirIrorJoinSucceeded {"vidir_iror_join_succeeded"};
constexpr TrackedEvent<> TrackVidirIrorJoinInvalidCode {"vidir_iror_join_invalid_code"};
constexpr TrackedEvent<> TrackVidirIrorJoinUpdateRequired {"vidir_iror_join_update_required"};
constexpr TrackedEvent<> TrackVidirIrorJoinError {"vidir_iror_join_error"};
constexpr TrackedEvent<> TrackVidirIrorEnterAutoMatchView {"vidir_iror_enter_auto_match_view"};
constexpr TrackedEvent<> TrackVidirIrorEnterWaitingForOpponentView {
    "vidir_iror_enter_waiting_for_opponent_view"};
constexpr TrackedEvent<> TrackVidirIrorEnterOpponentJoinedView {"vidir_iror_enter_opponent_joined_view"};
// Body and hand each have a start and an end event. Neither carries a duration, so that has to
// come from the distance between the two.
constexpr TrackedEvent<> TrackVidirIrorStartSetupBody {"vidir_iror_start_setup_body"};
constexpr TrackedEvent<> TrackVidirIrorEndSetupBody {"vidir_iror_end_setup_body"};
constexpr TrackedEvent<> TrackVidirIrorStartSetupHand {"vidir_iror_start_setup_hand"};
constexpr TrackedEvent<> TrackVidirIrorEndSetupHand {"vidir_iror_end_setup_hand"};
constexpr TrackedEvent<> TrackVidirIrorSetupReady {"vidir_iror_setup_ready"};
constexpr TrackedEvent<> TrackVidirIrorOpponentReplaced {"vidir_iror_opponent_replaced"};
// Enabling chat has a separate event for success; disabling it has just the one.
constexpr TrackedEvent<> TrackVidirIrorEnableChat {"vidir_iror_enable_chat"};
constexpr TrackedEvent<> TrackVidirIrorEnableChatSucceeded {"vidir_iror_enable_chat_succeeded"};
constexpr TrackedEvent<> TrackVidirIrorDisableChat {"vidir_iror_disable_chat"};

} // namespace Analytics
