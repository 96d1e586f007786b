/*
 * Sorts detected bounces into counts by type and derives the total and the speed from them. The
 * speed means something once the duration has been set at the end of the session.
 */
#include "games/drills/dribble/DribbleSession.h"

#include "engine/text/NumberText.h"
#include "pose/ball/Dribble.h"

namespace DribbleDrill {

void DribbleSession::updateWithDribbleDetection(const Dribble& detection) {
    switch (detection.type) {
    case DribbleType::Left:
        ++leftDribbleCount;
        break;
    case DribbleType::Right:
        ++rightDribbleCount;
        break;
    case DribbleType::LeftToRightCrossover:
        ++leftToRightCrossoverCount;
        break;
    case DribbleType::RightToLeftCrossover:
        ++rightToLeftCrossoverCount;
        break;
    // Leaves the counts alone, so such a bounce enters neither the total nor the speed.
    case DribbleType::Unknown:
        break;
    }
}

int DribbleSession::totalDribbleCount() const {
    return leftDribbleCount + rightDribbleCount + totalCrossoverCount() + noTypeDribbleCount;
}

void DribbleSession::SetAggregatedCrossoverCount(int count) {
    leftToRightCrossoverCount = count / 2;
    // The rest goes here, so an odd count loses nothing: 5 becomes 2 and 3.
    rightToLeftCrossoverCount = count - count / 2;
}

double DribbleSession::speed() const {
    // A session that hasn't ended has no duration yet and gets 0 instead of a division by zero.
    return sessionDuration == 0 ? 0 : totalDribbleCount() / sessionDuration;
}

std::string DribbleSession::speedString() const { return GroupedText(speed(), 1) + "/s"; }

} // namespace DribbleDrill
