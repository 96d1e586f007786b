#pragma once

#include "foundation/catalogue/GameId.h"
#include "foundation/common/Singleton.h"
#include "games/party/analytics/MinigameTrackingValues.h"
#include "pose/body/PoseDetection.h"

#include <optional>

namespace Bomblin {

// Follows each minigame from the start of play to its end.
class PartyMinigameAnalyticsTracker : public Singleton<PartyMinigameAnalyticsTracker> {
public:
    void TrackBeginMinigame(GameId gameId);
    void HandlePoseDetected(const PoseDetection& detection);
    void TrackEndMinigame(bool isEndedByStopButton, int player1Score, int player2Score);

private:
    std::optional<MinigameTrackingValues> activeMinigameTrackingValues_;
};

} // namespace Bomblin
