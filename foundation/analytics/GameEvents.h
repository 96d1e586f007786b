/*
 * Declares the events around playing a game: visiting it, the compatibility prompt, setup,
 * recording, and looking at videos and history. Most are constexpr objects that take the game
 * itself as a value without a property name. Ending a recording and sending the performance
 * figures are functions, because they read the device state first.
 */
#pragma once

#include "foundation/analytics/TrackedEvent.h"

class ActivityBase;
class DeviceCompatibilityChecker;
class GameTile;
class MetricsTracker;
class Session;
enum class SetupInstructionType;

// From a game's landing view to the end of its session.
namespace Analytics {

enum class VisitGameVideoFrom { History, GameSummary };
enum class DeviceIncompatiblePromptAction { Ok, Details };

// Shares its event name with VisitGame, so a visit is reported alike whether a tile or an activity
// is at hand.
constexpr TrackedEvent<GameTile> VisitGameTile {"visit_game_landing"};
constexpr TrackedEvent<ActivityBase> VisitGame {"visit_game_landing"};
constexpr TrackedEvent<ActivityBase> VisitGameHistory {"visit_game_history"};
constexpr TrackedEvent<ActivityBase> VisitGameInstructions {"visit_game_instructions"};
constexpr TrackedEvent<ActivityBase> DidTapInstructionsScreenRightArrow {
    "tap_instructions_screen_right_arrow"};
constexpr TrackedEvent<ActivityBase> DidTapInstructionsScreenLeftArrow {"tap_instructions_screen_left_arrow"};
// The game is given as Text here, not as an ActivityBase, and the time is in milliseconds, unlike
// the durations further down.
constexpr TrackedEvent<Text, Text, std::int64_t, bool> TransitToGameScene {
    "transit_to_game_scene", "game_id", "scene_name", "elapsed_milliseconds", "is_addressable"};

// The checker has no property name; "game_id" belongs to the second type.
constexpr TrackedEvent<DeviceCompatibilityChecker, GameId> TrackShowDeviceIncompatiblePrompt {
    "show_device_incompatible_prompt", "game_id"};
constexpr TrackedEvent<DeviceCompatibilityChecker, GameId, DeviceIncompatiblePromptAction>
    TrackDeviceIncompatiblePromptAction {"device_incompatible_prompt_action", "game_id", "action"};

// Durations are in seconds. A whole number is cut off, not rounded.
constexpr TrackedEvent<ActivityBase> StartGameSetup {"start_game_setup"};
constexpr TrackedEvent<ActivityBase, float> CompleteGameSetup {"complete_game_setup", "duration"};
// The two texts at the end can be swapped unnoticed: local id first, then the cause.
constexpr TrackedEvent<ActivityBase, float, Text, Text> EndRecordingSetup {
    "end_setup_recording", "duration", "local_id", "end_cause"};
constexpr TrackedEvent<SetupInstructionType, bool> TrackShowSetupInstruction {
    "setup_instruction_show", "setup_instruction_type", "first_time"};
constexpr TrackedEvent<SetupInstructionType, bool, int> TrackSkipSetupInstruction {
    "setup_instruction_skip", "setup_instruction_type", "first_time", "duration_sec"};

constexpr TrackedEvent<ActivityBase> StartRecordingGame {"start_recording"};
// The session may be null, which is reported as no video.
void EndRecordingGame(
    const ActivityBase& game, const Session* session, bool endedCompletely, int duration, bool isRestart);
// Both strings have the same type; the timestamp comes before the session's id.
void TrackGamePlayStats(const ActivityBase& game, const MetricsTracker& metrics, const std::string& timestamp,
    const std::string& sessionLocalId);

constexpr TrackedEvent<ActivityBase, bool, VisitGameVideoFrom> VisitGameVideo {
    "view_game_video", "is_personal_best", "from"};
// Takes an id instead of the game, so unlike the ActivityBase events it has to name "game_id"
// itself.
constexpr TrackedEvent<GameId, Text> TrackDeleteVideoPrompt {"delete_video", "game_id", "session_id"};

constexpr TrackedEvent<ActivityBase> VisitJumpRopeCollection {"visit_jump_rope_collection"};
constexpr TrackedEvent<ActivityBase> VisitJumpRopeHistory {"visit_jump_rope_history"};
constexpr TrackedEvent<int, float> ReportJumpRopeStats {"jump_rope_stats", "totalJumpCount", "totalJumpTime"};

} // namespace Analytics
