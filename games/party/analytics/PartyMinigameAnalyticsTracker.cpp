/*
 * Sends one event when a minigame begins and one when it ends, and passes the detections in
 * between to the values that sum them up. Whether the optional holds values is the only sign that
 * a minigame is running. Calls outside of begin and end log an error and change nothing.
 */
#include "games/party/analytics/PartyMinigameAnalyticsTracker.h"

#include "foundation/Logger.h"
#include "foundation/analytics/AnalyticsManager.h"
#include "games/party/analytics/PropertyText.h"

namespace Bomblin {

void PartyMinigameAnalyticsTracker::TrackBeginMinigame(GameId gameId) {
    AnalyticsManager::shared().TrackEvent("party_begin_minigame", {{"game_id", PropertyText(gameId)}});
    // Builds new values in place, so nothing counted for an earlier minigame carries over.
    activeMinigameTrackingValues_.emplace(gameId);
}

void PartyMinigameAnalyticsTracker::HandlePoseDetected(const PoseDetection& detection) {
    if (activeMinigameTrackingValues_)
        activeMinigameTrackingValues_->Count(detection);
    else
        Logger::LogError("Called HandlePoseDetected but no active tracking values...returning early");
}

void PartyMinigameAnalyticsTracker::TrackEndMinigame(
    bool isEndedByStopButton, int player1Score, int player2Score) {
    if (!activeMinigameTrackingValues_) {
        Logger::LogError("Called TrackEndMinigame but no active tracking values...returning early");
        return;
    }
    // Must precede analyticsProperties(), which would otherwise report the initial scores and
    // ending.
    activeMinigameTrackingValues_->End(isEndedByStopButton, player1Score, player2Score);
    AnalyticsManager::shared().TrackEvent(
        "party_end_minigame", activeMinigameTrackingValues_->analyticsProperties());
    activeMinigameTrackingValues_.reset();
}

} // namespace Bomblin
