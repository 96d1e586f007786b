/*
 * Describes one basket as it is rolled before it appears, and gives the pay factor and tint of its
 * bonus mode.
 */
#pragma once

#include "engine/render/Color.h"

#include <array>

namespace Bomblin::EggDrop {

// The values index both tables below, so a new mode needs an entry in each, in the same order.
enum class EggDropBasketBonusMode { None, Medium, High };

namespace BasketBonusModeExtensions {

constexpr float GetMultiplier(EggDropBasketBonusMode mode) {
    constexpr std::array multipliers {1.f, 1.75f, 2.5f};
    return multipliers[std::size_t(mode)];
}

constexpr Color GetTintColor(EggDropBasketBonusMode mode) {
    constexpr std::array colors {white, Color::Bytes(217, 100, 175), Color {0, 1, 0, 1}};
    return colors[std::size_t(mode)];
}

} // namespace BasketBonusModeExtensions

struct EggDropBasketConfig {
    float randomScaleDelta = 0;
    EggDropBasketBonusMode bonusBasketMode = EggDropBasketBonusMode::None;
    int playerIndex = 0;
    double gameProjectedEndTime = 0;
    int targetContentsN = 1; // the eggs that it wants
};

} // namespace Bomblin::EggDrop
