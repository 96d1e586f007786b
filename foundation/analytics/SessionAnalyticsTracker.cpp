/*
 * Listens to the session controller and turns created and ended sessions into analytics events. A
 * start reports the game, restarts the timer and, if enabled, starts the metrics and schedules
 * stats under one shared call name. An end cancels those calls, stops timer and metrics, then
 * reports the duration and a last set of stats. There is one timer and one metrics tracker, so the
 * code follows a single session at a time.
 */
#include "foundation/analytics/SessionAnalyticsTracker.h"

#include "engine/core/Rounding.h"
#include "foundation/analytics/GameEvents.h"
#include "foundation/analytics/MetricsTracker.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/session/SessionController.h"
#include "foundation/session/SessionTimer.h"

#include <cmath>

static const std::string statsCalls = "stats";

void SessionAnalyticsTracker::OnStart() {
    if (!sessionController)
        return;
    sessionController->sessionCreated.Subscribe(
        *this, [this](const auto& event) { TrackSessionStarted(*event.session); });
    sessionController->sessionEnded.Subscribe(*this, [this](const auto& event) {
        TrackSessionEnded(*event.session, event.isEndedCompletely, event.isRestart);
    });
}

void SessionAnalyticsTracker::TrackSessionStarted(const Session& session) {
    Analytics::StartRecordingGame(GameOf(session));
    sessionTimer->Reset();
    sessionTimer->StartTimer();
    if (enableTrackGameplayStatsPeriodically) {
        metricsTracker->StartTracking();
        TrackGameplayStatsPeriodically(session);
    }
}

void SessionAnalyticsTracker::TrackGameplayStatsPeriodically(const Session& session) {
    // Without this, calls left from an earlier session would go on beside the new ones.
    CancelCalls(statsCalls);
    // The lambdas hold copies of the session made here, so later changes to the original do not
    // show in these reports.
    CallAfter(
        2, [this, session] { TrackStats(session, "2s"); }, statsCalls);
    CallEvery(
        float(trackGameplayStatsIntervalInSeconds),
        [this, session, seconds = 0]() mutable {
            // Advanced before it is sent: an interval of 10 gives 10s, 20s, 30s.
            seconds += trackGameplayStatsIntervalInSeconds;
            TrackStats(session, std::to_string(seconds) + "s");
        },
        statsCalls);
}

void SessionAnalyticsTracker::TrackSessionEnded(
    const Session& session, bool isEndedCompletely, bool isRestart) {
    const ActivityBase& game = GameOf(session);
    CancelCalls(statsCalls);
    sessionTimer->StopTimer();
    metricsTracker->StopTracking();
    const int duration = RoundHalfToEven(sessionTimer->timeElapsed);
    Analytics::EndRecordingGame(game, &session, isEndedCompletely, duration, isRestart);
    // Sent even when the periodic stats are off.
    TrackStats(session, "end_of_game");
}

void SessionAnalyticsTracker::TrackStats(const Session& session, const std::string& timestamp) {
    Analytics::TrackGamePlayStats(GameOf(session), *metricsTracker, timestamp, session.localId);
}

// The reference points into an object owned by gamesToTrack, so it must not outlive its entry
// there.
const ActivityBase& SessionAnalyticsTracker::GameOf(const Session& session) const {
    for (const std::shared_ptr<ActivityBase>& game : gamesToTrack)
        if (game->id == session.gameId)
            return *game;
    throw std::runtime_error(
        "Unable to find activity by ID " + std::string(GameIdMethods::Name(session.gameId)) + ".");
}
