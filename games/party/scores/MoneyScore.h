/*
 * Writes amounts in dollars with the minus in front, so a total or change of -3 reads -$3.
 */
#pragma once

#include "games/party/scores/PointsScore.h"

#include <cmath>
#include <string>

namespace Bomblin {

class MoneyScore : public PointsScore {
public:
    using PointsScore::PointsScore;

protected:
    std::string Written(int amount) const override {
        return (amount < 0 ? "-$" : "$") + std::to_string(std::abs(amount));
    }
};

} // namespace Bomblin
