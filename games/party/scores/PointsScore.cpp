/*
 * Applies changes to the score and describes the last one as text and color.
 */
#include "games/party/scores/PointsScore.h"

namespace Bomblin {

std::optional<std::string> PointsScore::GetDisplayStringForChanged() const {
    if (lastDelta_ == 0)
        return std::nullopt;
    return Written(lastDelta_);
}

std::optional<Color> PointsScore::GetColorForScoreChanged() const {
    if (lastDelta_ == 0)
        return std::nullopt;
    if (lastDelta_ < 0)
        return lossColor;
    return playerIndex_ == 0 ? playerOneColor : playerTwoColor;
}

void PointsScore::UpdateValueByDelta(int delta) {
    value_ += delta;
    // Kept even if it is 0, which empties the text and color of the change before.
    lastDelta_ = delta;
}

} // namespace Bomblin
