/*
 * Turns what happens in the game into named events with JSON properties and hands them to the
 * analytics service. The helpers at the top build groups of properties from a song, a result or
 * the device, and the Track methods merge the groups they need. Everything then runs through
 * TrackEvent, by way of TrackMelodrixEvent for the game's own names or TrackZUEvent for the
 * host's. Event names and property keys are what a receiver looks for, and the game's tests read
 * several of them, so changing one changes the contract.
 */
#include "games/rhythm/analytics/AnalyticsManager.h"

#include "engine/core/Log.h"
#include "engine/core/Names.h"
#include "engine/device/Device.h"
#include "engine/device/DeviceState.h"
#include "engine/storage/Json.h"
#include "games/rhythm/analytics/MetricsTracker.h"
#include "games/rhythm/app/Singleton.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/beatmap/GameModeInfo.h"
#include "games/rhythm/beatmap/MusicInfo.h"
#include "games/rhythm/play/EndGameInfo.h"
#include "games/rhythm/records/GameStats.h"
#include "games/rhythm/setup/GameSetupStatus.h"

#include <array>
#include <string>

namespace Rhythm {

namespace {

// The song's properties are there in every case. Without an id, or with one the song does not
// have, the beatmap's keys are left out altogether, so a reader must allow for their absence.
Json GetMusicAndBeatmapProps(const MusicInfo& music, const AnalyticsManager::BeatmapId& id) {
    Json props {{"music_id", music.id}, {"music_name", music.musicName},
        {"music_artist_name", music.artistName}, {"music_bpm", music.musicBpm},
        {"music_is_tutorial", music.isTutorial}};
    if (const BeatmapInfo* beatmap = music.BeatmapInfoById(id))
        props.update({{"beatmap_id", beatmap->id}, {"beatmap_difficulty", NameOf(beatmap->beatmapDifficulty)},
            {"beatmap_difficulty_level", beatmap->beatmapDifficultyLevel},
            {"beatmap_game_mode_type", NameOf(beatmap->gameModeType)}});
    return props;
}

// total_played_notes is worked out from hits and misses and can stay below total_notes when a play
// ends early: 30 hits and 5 misses of 60 notes give 35.
Json GetGameStatsProps(const GameStats& stats) {
    return {{"max_combo", stats.maxCombo}, {"score", stats.score}, {"accuracy", stats.accuracy},
        {"grade", NameOf(stats.grade)}, {"hit", stats.hit}, {"miss", stats.miss},
        {"total_played_notes", stats.hit + stats.miss}, {"total_notes", stats.totalNotes},
        {"perfect", stats.perfect}, {"good", stats.good}, {"perfect_percent", stats.perfectPercent},
        {"good_percent", stats.goodPercent}};
}

Json GetMelodrixGamePropsForZU() {
    return {{"original_game_id", "melodrix"}, {"game_id", "melodrix"}, {"game_name", "Melodrix"}};
}

Json GetMelodrixSessionPropsForZU() { return {{"local_id", ""}}; }

const char* NetworkStatus() {
    // The position in this list is the number of the network state, so the order must follow that
    // enum. A state past the third makes at() throw instead of reading beyond the array.
    static constexpr std::array names {
        "NotReachable", "ReachableViaCarrierDataNetwork", "ReachableViaLocalAreaNetwork"};
    return names.at(std::size_t(ThisDevice().state.value().network));
}

} // namespace

void AnalyticsManager::OnCreated() {
    // Has to come first, since willKillItself is looked at right after it. An instance that is to
    // go away returns early and stays uninitialised.
    Singleton::OnCreated();
    if (willKillItself)
        return;
    isServiceInitialised_ = true;
    Log(LogLevel::Line, "The analytics service is initialised.");
}

// The one place where events reach the service. A call that comes too early is logged as an error,
// but the event is still passed on; the caller learns nothing of it.
void AnalyticsManager::TrackEvent(
    const std::string& rawEventName, const Json& props, const std::string& prefix) {
    const std::string name = prefix + rawEventName;
    if (!isServiceInitialised_)
        Log(LogLevel::Error,
            "The analytics service is not initialised, so tracking will not succeed: " + name);
    service_.Track(name, props);
    // Properties that are null, the default for the game's own events, are left out of the line.
    if (showVerboseLogs)
        Log(LogLevel::Line,
            "Track event " + name + (props.is_null() ? "" : " with props: " + WriteJson(props)));
}

void AnalyticsManager::TrackMelodrixEvent(const std::string& rawEventName, const Json& props) {
    // With the flag set, "launch_game" goes out as "melodrix_launch_game"; without it the bare
    // name is sent.
    TrackEvent(rawEventName, props, addMelodrixPrefixForAllMelodrixEvent ? "melodrix_" : "");
}

void AnalyticsManager::TrackSelectGameMode(const GameModeInfo& mode) {
    TrackMelodrixEvent("select_game_mode", {{"game_mode_type", NameOf(mode.type)}});
}

void AnalyticsManager::TrackChangeDifficultySelection(BeatmapDifficulty difficulty) {
    TrackMelodrixEvent("change_difficulty_selection", {{"beatmap_difficulty", NameOf(difficulty)}});
}

void AnalyticsManager::TrackStartPlayingMusic(const MusicInfo& music, const BeatmapId& id) {
    TrackMelodrixEvent("start_playing_music", GetMusicAndBeatmapProps(music, id));
}

void AnalyticsManager::TrackStartWatchingInstructionVideo(const MusicInfo& music, const BeatmapId& id) {
    TrackMelodrixEvent("start_watching_instruction_video", GetMusicAndBeatmapProps(music, id));
}

void AnalyticsManager::TrackStartSetup(const MusicInfo& music, const BeatmapId& id) {
    TrackMelodrixEvent("start_setup", GetMusicAndBeatmapProps(music, id));
}

void AnalyticsManager::TrackFinishSetupSuccessfully(const MusicInfo& music, const BeatmapId& id) {
    TrackMelodrixEvent("finish_setup_successfully", GetMusicAndBeatmapProps(music, id));
}

// Reads the song through info.musicInfo, which must therefore not be null. The groups are merged
// into one flat object, where a later group would overwrite an equal key of an earlier one, so new
// keys must differ from those in the helpers.
void AnalyticsManager::TrackEndGamePlay(const EndGameInfo& info, const GameSetupStatus& setupStatus) {
    Json props {{"end_game_reason", NameOf(info.endGameReason)},
        {"duration_since_music_start", info.durationSinceMusicStart}};
    props.update(GetMusicAndBeatmapProps(*info.musicInfo, info.beatmapInfoId));
    props.update(GetGameStatsProps(info.stats));
    // The set-up's state goes along as well, which tells a play that was left during the set-up
    // from one left during the music.
    props["pose_setup_status"] = NameOf(setupStatus.poseSetupStatus);
    props["action_setup_status"] = NameOf(setupStatus.actionSetupStatus);
    TrackMelodrixEvent("end_game_play", props);
}

void AnalyticsManager::TrackClickGamePlayRetryButton(const MusicInfo& music, const BeatmapId& id) {
    TrackMelodrixEvent("click_game_play_retry_button", GetMusicAndBeatmapProps(music, id));
}

void AnalyticsManager::TrackClickSummaryPageRetryButton(const MusicInfo& music, const BeatmapId& id) {
    TrackMelodrixEvent("click_summary_page_retry_button", GetMusicAndBeatmapProps(music, id));
}

void AnalyticsManager::TrackClickSummaryPageCloseButton(const MusicInfo& music, const BeatmapId& id) {
    TrackMelodrixEvent("click_summary_page_close_button", GetMusicAndBeatmapProps(music, id));
}

void AnalyticsManager::TrackZUStartRecordingEvent() {
    TrackZUEvent("start_recording", GetMelodrixGamePropsForZU());
}

void AnalyticsManager::TrackZUEndRecordingEvent(const EndGameInfo& info, bool isRestart) {
    // True for a song that ran to its end; any other reason, such as Leave, gives false.
    Json props {{"ended_completely", info.endGameReason == EndGameReason::WholeSongFinish},
        {"duration", info.durationSinceMusicStart}, {"is_restart", isRestart},
        {"network_status", NetworkStatus()}, {"has_video", false}};
    props.update(GetMelodrixGamePropsForZU());
    props.update(GetMelodrixSessionPropsForZU());
    TrackZUEvent("end_recording", props);
}

// Sends the values the tracker holds at this moment, so the caller has to call it while they still
// describe the play in question.
void AnalyticsManager::TrackZUGamePlayStats(const MetricsTracker& metrics, const std::string& timestamp) {
    const DeviceState& device = ThisDevice().state.value();
    Json props {{"user_id", ""}, {"game_play_time_stamp", timestamp},
        {"avg_rendering_fps", metrics.rendering.average}, {"min_rendering_fps", metrics.rendering.min},
        {"max_rendering_fps", metrics.rendering.max}, {"avg_detection_fps", metrics.detection.average},
        {"min_detection_fps", metrics.detection.min}, {"max_detection_fps", metrics.detection.max},
        {"video_frame_width", metrics.frameSize.x}, {"video_frame_height", metrics.frameSize.y},
        {"allocated_memory", metrics.memory.allocated}, {"reserved_memory", metrics.memory.resident},
        {"mono_memory", 0.0f}, // there is no managed heap
        {"battery_status", NameOf(device.battery)}, {"network_status", NetworkStatus()}};
    props.update(GetMelodrixGamePropsForZU());
    props["thermal_state"] = NameOf(device.thermalState);
    props["is_save_mode"] = device.isSavingPower;
    TrackZUEvent("game_play_stats", props);
}

} // namespace Rhythm
