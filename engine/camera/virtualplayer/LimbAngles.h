#pragma once

namespace virtualplayer {

// A pose as seen from the front. In degrees: 0 points down, 90 away from the body, 180 up.
struct LimbAngles {
    struct Limb {
        float upper = 0; // upper arm or thigh
        float lower = 0; // forearm or shin
    };

    static constexpr LimbAngles Symmetric(Limb arms, Limb legs) { return {arms, arms, legs, legs}; }

    Limb leftArm, rightArm;
    Limb leftLeg, rightLeg;
};

} // namespace virtualplayer
