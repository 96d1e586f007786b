#pragma once

#include "games/pong/simulation/kit/FixedVector.h"

#include <bit>

namespace VidirIror {

// PCG32, with ranges of our own: those of <random> differ from one standard library to the next.
struct FixedRandom {
    std::uint64_t state = 0;

    static FixedRandom FromSeed(std::int32_t seed) {
        FixedRandom random {increment + std::uint32_t(seed)};
        random.Next();
        return random;
    }

    // Both ends can come up.
    int Between(int lowest, int highest) { return int(lowest + UpTo(highest - lowest)); }
    Fixed Between(Fixed lowest, Fixed highest) {
        return lowest + Fixed::FromRaw(UpTo((highest - lowest).raw));
    }
    Fixed Fraction() { return Between(Fixed(0), Fixed(1)); }
    Fixed PlusOrMinus(Fixed most) { return Between(-most, most); }
    Fixed2 PlusOrMinus(Fixed2 most) { return {PlusOrMinus(most.x), PlusOrMinus(most.y)}; } // x first

private:
    static constexpr std::uint64_t multiplier = 6364136223846793005, increment = 1442695040888963407;

    std::uint32_t Next() {
        const std::uint64_t old = state;
        state = old * multiplier + increment;
        return std::rotr(std::uint32_t(((old >> 18) ^ old) >> 27), int(old >> 59));
    }

    std::int64_t UpTo(std::int64_t most) { return std::int64_t(Next() * std::uint64_t(most + 1) >> 32); }
};

} // namespace VidirIror
