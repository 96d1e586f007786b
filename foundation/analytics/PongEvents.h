#pragma once

#include "foundation/analytics/Event.h"
#include "foundation/session/VidirIrorGameMode.h"

class ActivityBase;
class Session;

// Pong, most of all the way to an opponent.
namespace Analytics {

void TrackVidirIrorStartGame(VidirIrorGameMode mode);
constexpr Event<Text> TrackVidirIrorSaveProfileError {"vidir_iror_save_profile_error", "message"};

// Game and session may be missing. The properties are those of the connection.
constexpr Event<const ActivityBase*, const Session*, Json> TrackPhotonConnection {"photon_connection"};

constexpr Event<> TrackVidirIrorEnterPlayOnlineView {"vidir_iror_enter_play_online_view"};
constexpr Event<> TrackVidirIrorTapProfileView {"vidir_iror_tap_profile_view"};
constexpr Event<> TrackVidirIrorEnterProfileView {"vidir_iror_enter_profile_view"};
constexpr Event<> TrackVidirIrorSaveProfile {"vidir_iror_save_profile"};
constexpr Event<> TrackVidirIrorSaveProfileSucceeded {"vidir_iror_save_profile_succeeded"};
constexpr Event<> TrackVidirIrorSaveProfileDuplicatedName {"vidir_iror_save_profile_duplicated_name"};
constexpr Event<> TrackVidirIrorEnterInviteView {"vidir_iror_enter_invite_view"};
constexpr Event<> TrackVidirIrorInviteCodeGenerated {"vidir_iror_invite_code_generated"};
constexpr Event<> TrackVidirIrorCopyInviteCode {"vidir_iror_copy_invite_code"};
constexpr Event<> TrackVidirIrorInviteSucceeded {"vidir_iror_invite_succeeded"};
constexpr Event<> TrackVidirIrorInviteUpdateRequired {"vidir_iror_invite_update_required"};
constexpr Event<> TrackVidirIrorInviteError {"vidir_iror_invite_error"};
constexpr Event<> TrackVidirIrorEnterJoinView {"vidir_iror_enter_join_view"};
constexpr Event<> TrackVidirIrorJoinStart {"vidir_iror_join_start"};
constexpr Event<> TrackVidirIrorJoinSucceeded {"vidir_iror_join_succeeded"};
constexpr Event<> TrackVidirIrorJoinInvalidCode {"vidir_iror_join_invalid_code"};
constexpr Event<> TrackVidirIrorJoinUpdateRequired {"vidir_iror_join_update_required"};
constexpr Event<> TrackVidirIrorJoinError {"vidir_iror_join_error"};
constexpr Event<> TrackVidirIrorEnterAutoMatchView {"vidir_iror_enter_auto_match_view"};
constexpr Event<> TrackVidirIrorEnterWaitingForOpponentView {"vidir_iror_enter_waiting_for_opponent_view"};
constexpr Event<> TrackVidirIrorEnterOpponentJoinedView {"vidir_iror_enter_opponent_joined_view"};
constexpr Event<> TrackVidirIrorStartSetupBody {"vidir_iror_start_setup_body"};
constexpr Event<> TrackVidirIrorEndSetupBody {"vidir_iror_end_setup_body"};
constexpr Event<> TrackVidirIrorStartSetupHand {"vidir_iror_start_setup_hand"};
constexpr Event<> TrackVidirIrorEndSetupHand {"vidir_iror_end_setup_hand"};
constexpr Event<> TrackVidirIrorSetupReady {"vidir_iror_setup_ready"};
constexpr Event<> TrackVidirIrorOpponentReplaced {"vidir_iror_opponent_replaced"};
constexpr Event<> TrackVidirIrorEnableChat {"vidir_iror_enable_chat"};
constexpr Event<> TrackVidirIrorEnableChatSucceeded {"vidir_iror_enable_chat_succeeded"};
constexpr Event<> TrackVidirIrorDisableChat {"vidir_iror_disable_chat"};

} // namespace Analytics
