#pragma once

#include "games/pong/simulation/kit/Fixed.h"

namespace VidirIror {

struct Fixed2 {
    Fixed x, y;

    friend constexpr bool operator==(const Fixed2&, const Fixed2&) = default;
    friend constexpr Fixed2 operator+(Fixed2 left, Fixed2 right) {
        return {left.x + right.x, left.y + right.y};
    }
    friend constexpr Fixed2 operator-(Fixed2 left, Fixed2 right) {
        return {left.x - right.x, left.y - right.y};
    }
    friend constexpr Fixed2 operator*(Fixed2 vector, Fixed factor) {
        return {vector.x * factor, vector.y * factor};
    }
    friend constexpr Fixed2 operator/(Fixed2 vector, Fixed divisor) {
        return {vector.x / divisor, vector.y / divisor};
    }
};

struct Fixed3 {
    Fixed x, y, z;

    constexpr Fixed2 xy() const { return {x, y}; }

    friend constexpr bool operator==(const Fixed3&, const Fixed3&) = default;
    friend constexpr Fixed3 operator+(Fixed3 left, Fixed3 right) {
        return {left.x + right.x, left.y + right.y, left.z + right.z};
    }
    friend constexpr Fixed3 operator-(Fixed3 left, Fixed3 right) {
        return {left.x - right.x, left.y - right.y, left.z - right.z};
    }
    friend constexpr Fixed3 operator*(Fixed3 vector, Fixed factor) {
        return {vector.x * factor, vector.y * factor, vector.z * factor};
    }
    friend constexpr Fixed3 operator/(Fixed3 vector, Fixed divisor) {
        return {vector.x / divisor, vector.y / divisor, vector.z / divisor};
    }
};

constexpr Fixed3 WithZ(Fixed2 vector, Fixed z) { return {vector.x, vector.y, z}; }

constexpr Fixed Dot(Fixed3 left, Fixed3 right) {
    return left.x * right.x + left.y * right.y + left.z * right.z;
}

constexpr Fixed3 Cross(Fixed3 left, Fixed3 right) {
    return {left.y * right.z - left.z * right.y, left.z * right.x - left.x * right.z,
        left.x * right.y - left.y * right.x};
}

constexpr Fixed SquaredLength(Fixed2 vector) { return vector.x * vector.x + vector.y * vector.y; }
constexpr Fixed SquaredLength(Fixed3 vector) { return Dot(vector, vector); }

// From the raw numbers: the squares of a short vector are too small for 16 bits of fraction.
inline Fixed Length(Fixed3 vector) {
    const auto square = [](Fixed value) { return std::uint64_t(value.raw) * std::uint64_t(value.raw); };
    return Fixed::FromRaw(std::int64_t(WholeRoot(square(vector.x) + square(vector.y) + square(vector.z))));
}

inline Fixed Length(Fixed2 vector) { return Length(WithZ(vector, 0)); }

// The zero vector stays what it is.
inline Fixed2 Normalized(Fixed2 vector) { return vector / Length(vector); }
inline Fixed3 Normalized(Fixed3 vector) { return vector / Length(vector); }

} // namespace VidirIror
