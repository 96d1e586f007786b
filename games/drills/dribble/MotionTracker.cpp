/*
 * Fills one DribbleSession per game: a created session starts fresh counts, detected bounces add
 * to them, and the end of the session adds its times. The result stays readable until the next
 * session is created.
 */
#include "games/drills/dribble/MotionTracker.h"

#include "pose/CvDetectionManager.h"
#include "pose/ball/Dribble.h"

namespace DribbleDrill {

void MotionTracker::OnStart() {
    if (detectionManager)
        detectionManager->captureDribbleDetection.Subscribe(
            *this, [this](const Dribble& dribble) { HandleDribbleResult(dribble); });
    if (!sessionController)
        return;
    // emplace throws away the counts of the game before.
    sessionController->sessionCreated.Subscribe(
        *this, [this](const SessionController::SessionCreatedEvent&) { dribbleSession.emplace(); });
    sessionController->sessionEnded.Subscribe(
        *this, [this](const SessionController::SessionEndedEvent& ended) {
            TrackSessionEnded(*ended.session, ended.isEndedCompletely);
        });
}

void MotionTracker::HandleDribbleResult(const Dribble& dribble) {
    // Bounces before the first session have nowhere to go and are dropped.
    if (dribbleSession)
        dribbleSession->updateWithDribbleDetection(dribble);
}

void MotionTracker::TrackSessionEnded(const Session& session, bool isEndedCompletely) {
    if (!dribbleSession)
        return;
    dribbleSession->startTime = session.startTime;
    // Measured by the clock from the session's start, in fractions of a second.
    dribbleSession->sessionDuration =
        std::chrono::duration<double>(DateTime::UtcNow() - session.startTime).count();
    dribbleSession->endedCompletely = isEndedCompletely;
    dribbleSession->calories = 0;
}

} // namespace DribbleDrill
