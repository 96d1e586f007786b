/*
 * Sends the event for the end of a recording and the one with performance figures. Both add the
 * present device state to what the caller passes, and share NetworkStatus for the network's text.
 * The figures come from the public fields of MetricsTracker.
 */
#include "foundation/analytics/GameEvents.h"

#include "engine/device/Device.h"
#include "engine/render/Screen.h"
#include "foundation/analytics/MetricsTracker.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/common/CurrentUserId.h"
#include "foundation/session/Session.h"
#include "foundation/settings/PlayerPrefsStore.h"

namespace Analytics {

// The views point to string literals, so they outlive the call. A value outside the listed kinds
// gives an empty text.
static std::string_view NetworkStatus(NetworkKind network) {
    switch (network) {
    case NetworkKind::None:
        return "NotReachable";
    case NetworkKind::Mobile:
        return "ReachableViaCarrierDataNetwork";
    case NetworkKind::Local:
        return "ReachableViaLocalAreaNetwork";
    }
    return {};
}

void EndRecordingGame(
    const ActivityBase& game, const Session* session, bool endedCompletely, int duration, bool isRestart) {
    // Seven types but five names: game and session come last and have none.
    static constexpr TrackedEvent<bool, int, bool, Text, bool, ActivityBase, const Session*> event {
        "end_recording", "ended_completely", "duration", "is_restart", "network_status", "has_video"};
    // The values follow the event's order, not that of the parameters. A null session counts as
    // having no video; the check before the arrow keeps it from being dereferenced.
    event(endedCompletely, duration, isRestart,
        std::string(NetworkStatus(ThisDevice().state.value().network)), session && session->hasVideo, game,
        session);
    // Reached whether or not the recording was completed.
    AnalyticsManager::shared().TrackBranchEventOnce("FIRST_ACTIVITY", PlayerPrefsStore::hasFirstActivity);
}

void TrackGamePlayStats(const ActivityBase& game, const MetricsTracker& metrics, const std::string& timestamp,
    const std::string& sessionLocalId) {
    const DeviceState& device = ThisDevice().state.value();
    // A lowest or highest rate of -1 means that nothing was measured.
    Json properties {{"user_id", CurrentUserId()}, {"local_id", sessionLocalId},
        {"game_play_time_stamp", timestamp}, {"avg_rendering_fps", metrics.averageRenderingFPS},
        {"min_rendering_fps", metrics.minRenderingFPS}, {"max_rendering_fps", metrics.maxRenderingFPS},
        {"avg_detection_fps", metrics.averageDetectionFPS}, {"min_detection_fps", metrics.minDetectionFPS},
        {"max_detection_fps", metrics.maxDetectionFPS}, {"video_frame_width", metrics.frameWidth},
        {"video_frame_height", metrics.frameHeight}, {"allocated_memory", metrics.allocatedRam},
        {"reserved_memory", metrics.reservedRam}, {"mono_memory", metrics.monoRam},
        {"battery_status", NameOf(device.battery)}, {"network_status", NetworkStatus(device.network)},
        {"displays_connected", Screen::Current().displays().size()}};
    // The order decides who wins when keys collide: update() overwrites what is above with the
    // game's own properties, while the two lines after it overwrite the game's.
    properties.update(game.analyticsProperties());
    properties["thermal_state"] = NameOf(device.thermalState);
    properties["is_save_mode"] = device.isSavingPower;
    AnalyticsManager::shared().TrackEvent("game_play_stats", properties);
}

} // namespace Analytics
