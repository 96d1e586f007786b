#pragma once

#include <string_view>

// What the jump games store, and what sessions tell of them.

namespace BunnyHop {

enum class BunnyHopEndCause { Unknown, Finished, RanOutOfTime, ManualStop };

// By which the backend knows it. Throws std::out_of_range for any other number.
std::string_view StringValue(BunnyHopEndCause cause);

// The best result of a level.
struct JumpLevelRecord {
    float score = 0;
    float fruit = 0;
    float stars = 0;
    float duration = 0;
    BunnyHopEndCause endCause = BunnyHopEndCause::Unknown;

    bool completed() const { return endCause == BunnyHopEndCause::Finished; }
};

} // namespace BunnyHop

namespace JumpRope {

enum class FarmState { Debug, Gallery, PickAnimal1P, PickAnimal2PFirstPlayer, PickAnimal2PSecondPlayer };

// By which stored settings know it. Throws std::out_of_range for any other number.
std::string_view GetPrefName(FarmState state);

} // namespace JumpRope
