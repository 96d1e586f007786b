/*
 * Holds the choice of a number of players: a reactive number that can change, its fixed bounds and
 * colours, and a message that carries the number when play is pressed.
 */
#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/render/Color.h"
#include "foundation/common/AsyncMessageBroker.h"

#include <optional>

// For how many players a game begins, where they choose that themselves.
struct GameFlexiblePlayerNumberSelectorViewModel {
    // Without an initial selection the upper bound is chosen, so 2 to 6 starts at 6. A given one
    // is stored as it is, so the caller keeps it within the bounds.
    GameFlexiblePlayerNumberSelectorViewModel(int minNumber, int maxNumber, const Color& tintColor,
        const Color& backgroundColor, std::optional<int> initialSelection = {})
        : numberOfPlayers(initialSelection.value_or(maxNumber)),
          minNumberOfPlayers(minNumber),
          maxNumberOfPlayers(maxNumber),
          playTintColor(tintColor),
          playBackgroundColor(backgroundColor) {}

    ReactiveProperty<int> numberOfPlayers;
    const int minNumberOfPlayers;
    const int maxNumberOfPlayers;
    const Color playTintColor;
    const Color playBackgroundColor;
    AsyncMessageBroker<int> playDidPressed; // with the number
};
