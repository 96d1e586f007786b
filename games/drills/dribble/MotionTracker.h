#pragma once

#include "engine/scene/Ref.h"
#include "foundation/session/SessionController.h"
#include "games/drills/dribble/DribbleSession.h"

class CvDetectionManager;

namespace DribbleDrill {

// Keeps the statistics of the present game's bounces.
class MotionTracker : public Component {
public:
    // Set by the scene; either may be missing
    Ref<CvDetectionManager> detectionManager;
    Ref<SessionController> sessionController;

    std::optional<DribbleSession> dribbleSession; // none before the first game

    void HandleDribbleResult(const Dribble& dribble);
    void TrackSessionEnded(const Session& session, bool isEndedCompletely);

protected:
    void OnStart() override;
};

} // namespace DribbleDrill
