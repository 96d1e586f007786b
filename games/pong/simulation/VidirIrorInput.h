#pragma once

#include "games/pong/simulation/kit/FixedVector.h"
#include "games/pong/simulation/kit/PlayerTick.h"

#include <optional>

namespace VidirIror {

// Where a player wants each paddle: from -0.5 to 0.5 across the court, to the right and up as that player
// sees it.
struct VidirIrorInput {
    static constexpr int positionCount = 3;

    std::optional<Fixed2> normalizedPosition0, normalizedPosition1, normalizedPosition2;

    // An index beyond the three is no position.
    void Set(int index, Fixed2 value);
    std::optional<Fixed2> Get(int index) const;

    InputBytes ToBytes() const;
    static VidirIrorInput FromBytes(const InputBytes& bytes); // any will do
};

} // namespace VidirIror
