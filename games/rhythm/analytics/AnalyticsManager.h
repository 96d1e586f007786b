/*
 * Offers one method for each thing worth reporting, so that callers pass game objects and need not
 * know event names or property keys. The methods for the menu and the game scenes go through
 * TrackMelodrixEvent, the host's through TrackZUEvent, and both end in TrackEvent, which holds the
 * only call to the service. The object has to be created before the first event, because OnCreated
 * marks the service as ready.
 */
#pragma once

#include "engine/storage/Json.h"
#include "foundation/services/ProductAnalytics.h"
#include "games/rhythm/app/Singleton.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/beatmap/GameModeInfo.h"
#include "games/rhythm/beatmap/MusicInfo.h"
#include "games/rhythm/play/EndGameInfo.h"
#include "games/rhythm/setup/GameSetupStatus.h"

#include <optional>
#include <string>

namespace Rhythm {

// Named here without its header, as the class is only taken by reference.
class MetricsTracker;

// Sends the game's events to the analytics service, past the host's own manager. Its own events have a
// prefix; three that the host knows of every game have none.
class AnalyticsManager : public Singleton<AnalyticsManager> {
public:
    using BeatmapId = std::optional<std::string>;

    // Set by the scene
    bool showVerboseLogs = false;
    // Has no effect on the host's events, which pass an empty prefix themselves.
    bool addMelodrixPrefixForAllMelodrixEvent = true;

    void TrackEvent(const std::string& rawEventName, const Json& props, const std::string& prefix);
    // Without props the event carries a null JSON value, not an empty object.
    void TrackMelodrixEvent(const std::string& rawEventName, const Json& props = nullptr);
    void TrackZUEvent(const std::string& rawEventName, const Json& props) {
        TrackEvent(rawEventName, props, "");
    }

    // The menu
    void TrackLaunchGame() { TrackMelodrixEvent("launch_game"); }
    void TrackLeaveGame() { TrackMelodrixEvent("leave_game"); }
    void TrackClickWelcomePageStartButton() { TrackMelodrixEvent("click_welcome_page_start_button"); }
    void TrackClickWelcomePageCreditsButton() { TrackMelodrixEvent("click_welcome_page_credits_button"); }
    void TrackLongPressWelcomePageStartButton() {
        TrackMelodrixEvent("long_press_welcome_page_start_button");
    }
    void TrackClickCreditsPageBackButton() { TrackMelodrixEvent("click_credits_page_back_button"); }
    void TrackSelectGameMode(const GameModeInfo& mode);
    void TrackClickGameModeBackButton() { TrackMelodrixEvent("click_game_mode_back_button"); }
    void TrackClickMusicMenuBackButton() { TrackMelodrixEvent("click_music_menu_back_button"); }
    void TrackChangeDifficultySelection(BeatmapDifficulty difficulty);
    // An id of nullopt is allowed here and in the methods below; the event then lacks the
    // beatmap's properties.
    void TrackStartPlayingMusic(const MusicInfo& music, const BeatmapId& id);

    // A game scene
    void TrackStartWatchingInstructionVideo(const MusicInfo& music, const BeatmapId& id);
    void TrackStartSetup(const MusicInfo& music, const BeatmapId& id);
    void TrackFinishSetupSuccessfully(const MusicInfo& music, const BeatmapId& id);
    void TrackEndGamePlay(const EndGameInfo& info, const GameSetupStatus& setupStatus);
    void TrackClickGamePlayRetryButton(const MusicInfo& music, const BeatmapId& id);
    void TrackClickSummaryPageRetryButton(const MusicInfo& music, const BeatmapId& id);
    void TrackClickSummaryPageCloseButton(const MusicInfo& music, const BeatmapId& id);

    // The host's events
    void TrackZUStartRecordingEvent();
    // Whether the play was a restart cannot be told from info, so the caller has to say it.
    void TrackZUEndRecordingEvent(const EndGameInfo& info, bool isRestart);
    void TrackZUGamePlayStats(const MetricsTracker& metrics, const std::string& timestamp);

protected:
    void OnCreated() override;

private:
    ProductAnalytics service_;
    // Set once by OnCreated. TrackEvent reads it to log an error, not to hold an event back.
    bool isServiceInitialised_ = false;
};

} // namespace Rhythm
