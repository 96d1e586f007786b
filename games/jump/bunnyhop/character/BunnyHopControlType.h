#pragma once

namespace BunnyHop {

// The part of the body that steers. The last two are the halves of TwoHandsSeparate, not choices.
enum class BunnyHopControlType {
    LeftHand,
    RightHand,
    TwoHandsMidPoint,
    Belly,
    TwoHandsSeparate,
    TwoHandsSeparateLeftHand,
    TwoHandsSeparateRightHand
};

enum class BunnyHopControlInputMode {
    Direct,     // the body says where to be
    Continuous, // it says how fast to go
};

} // namespace BunnyHop
