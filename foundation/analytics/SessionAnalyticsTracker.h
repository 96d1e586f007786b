#pragma once // not used by the application yet

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <memory>
#include <vector>

class ActivityBase;
class MetricsTracker;
class Session;
class SessionController;
class SessionTimer;

// Reports every game that is played in its scene: its beginning, its end, and in between how well it runs.
class SessionAnalyticsTracker : public Component {
public:
    // Set by the scene
    Ref<MetricsTracker> metricsTracker;
    std::vector<std::shared_ptr<ActivityBase>> gamesToTrack;
    Ref<SessionTimer> sessionTimer;
    Ref<SessionController> sessionController; // without one, nothing is reported
    bool enableTrackGameplayStatsPeriodically = true;
    int trackGameplayStatsIntervalInSeconds = 10;

    // Both throw if the game is none of those to track.
    void TrackSessionStarted(const Session& session);
    void TrackSessionEnded(const Session& session, bool isEndedCompletely, bool isRestart);

protected:
    void OnStart() override;

private:
    const ActivityBase& GameOf(const Session& session) const;
    void TrackStats(const Session& session, const std::string& timestamp);
    void TrackGameplayStatsPeriodically(const Session& session);
};
