#include "games/pong/simulation/kit/Fixed.h"

#include <array>

namespace VidirIror {

namespace {

// CORDIC turns a vector by ever smaller fixed angles, each with a shift and an addition. It works with 30
// bits of fraction, so that the 16 of the result are right.
constexpr int extraBits = 14;
constexpr std::int64_t halfTurn = 3373259426;
constexpr std::array<std::int64_t, 24> arcTangents {843314857, 497837829, 263043837, 133525159, 67021687,
    33543516, 16775851, 8388437, 4194283, 2097149, 1048576, 524288, 262144, 131072, 65536, 32768, 16384, 8192,
    4096, 2048, 1024, 512, 256, 128}; // of 1, 1/2, 1/4 ...

struct Rotation {
    std::int64_t x, y;
    std::int64_t angleLeft;

    void Turn(std::size_t step, bool isCounterclockwise) {
        const std::int64_t sign = isCounterclockwise ? 1 : -1;
        *this = {x - sign * (y >> step), y + sign * (x >> step), angleLeft - sign * arcTangents[step]};
    }
};

} // namespace

// Bit by bit, as in long division.
std::uint64_t WholeRoot(std::uint64_t square) {
    std::uint64_t root = 0;
    for (std::uint64_t bit = std::uint64_t(1) << 62; bit != 0; bit >>= 2) {
        const bool fits = square >= root + bit;
        square -= fits ? root + bit : 0;
        root = (root >> 1) + (fits ? bit : 0);
    }
    return root;
}

Fixed Sqrt(Fixed value) {
    if (value <= 0)
        return {};
    return Fixed::FromRaw(std::int64_t(WholeRoot(std::uint64_t(value.raw) << Fixed::fractionBits)));
}

Fixed Atan2(Fixed y, Fixed x) {
    if (x == 0 && y == 0)
        return {};
    Rotation rotation {Abs(x).raw << extraBits, y.raw << extraBits, 0};
    for (std::size_t step = 0; step < arcTangents.size(); ++step)
        rotation.Turn(step, rotation.y < 0);
    const std::int64_t backwards = y < 0 ? -halfTurn : halfTurn;
    return Fixed::FromRaw((x < 0 ? backwards - rotation.angleLeft : rotation.angleLeft) >> extraBits);
}

Fixed Tan(Fixed angle) {
    std::int64_t reduced = (angle.raw << extraBits) % halfTurn;
    if (reduced > halfTurn / 2)
        reduced -= halfTurn;
    else if (reduced < -halfTurn / 2)
        reduced += halfTurn;
    Rotation rotation {Fixed::rawOne << extraBits, 0, reduced};
    for (std::size_t step = 0; step < arcTangents.size(); ++step)
        rotation.Turn(step, rotation.angleLeft >= 0);
    return Fixed::FromRaw(rotation.y) / Fixed::FromRaw(rotation.x);
}

} // namespace VidirIror
