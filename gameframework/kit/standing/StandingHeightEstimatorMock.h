#pragma once

#include "gameframework/kit/standing/IStandingHeightEstimator.h"

namespace Helper {

// For games that don't measure: a player who fills the picture. It never raises its event.
class StandingHeightEstimatorMock : public IStandingHeightEstimator {
public:
    static constexpr Rect standingRect = Rect::FromSize({-0.59f, 0.03f}, {1.19f, 1.98f});

    std::optional<Rect> GetPlayerStandingRect(float) override { return standingRect; }
};

} // namespace Helper
