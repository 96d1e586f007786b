#include "engine/core/Random.h"

#include <random>

Random::Random() {
    std::random_device device;
    Seed(std::uint64_t(device()) << 32 | device());
}

float Random::Between(float lowest, float highest) {
    constexpr std::uint64_t steps = (1u << 24) - 1;
    const float fraction = float(Next() >> 40) / float(steps);
    return lowest * (1 - fraction) + highest * fraction;
}

std::size_t Random::Below(std::size_t count) {
    return std::size_t((static_cast<unsigned __int128>(Next()) * count) >> 64);
}

// SplitMix64: an odd step through all 64-bit numbers, each of them then well mixed.
std::uint64_t Random::Next() {
    state_ += 0x9e3779b97f4a7c15;
    std::uint64_t mixed = state_;
    mixed = (mixed ^ (mixed >> 30)) * 0xbf58476d1ce4e5b9;
    mixed = (mixed ^ (mixed >> 27)) * 0x94d049bb133111eb;
    return mixed ^ (mixed >> 31);
}
