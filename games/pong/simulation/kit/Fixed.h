#pragma once

#include <compare>
#include <cstdint>

namespace VidirIror {

// A 48.16 fixed-point number. Floats round differently from one compiler and processor to the next; these
// give the same bits everywhere. The arithmetic is unsigned, so that an overflow wraps alike everywhere too.
struct Fixed {
    static constexpr int fractionBits = 16;
    static constexpr std::int64_t rawOne = 1 << fractionBits;

    std::int64_t raw = 0;

    constexpr Fixed() = default;
    constexpr Fixed(int whole) : raw(whole * rawOne) {}
    Fixed(double) = delete;

    static constexpr Fixed FromRaw(std::int64_t raw) {
        Fixed value;
        value.raw = raw;
        return value;
    }

    constexpr int Truncated() const { return int(raw / rawOne); }

    friend constexpr auto operator<=>(Fixed, Fixed) = default;

    friend constexpr Fixed operator+(Fixed left, Fixed right) { return Wrap(left.Bits() + right.Bits()); }
    friend constexpr Fixed operator-(Fixed left, Fixed right) { return Wrap(left.Bits() - right.Bits()); }
    friend constexpr Fixed operator-(Fixed value) { return Fixed() - value; }

    friend constexpr Fixed operator*(Fixed left, Fixed right) {
        return FromRaw(std::int64_t(left.Bits() * right.Bits()) >> fractionBits);
    }

    // Cut towards zero. A division by zero gives zero.
    friend constexpr Fixed operator/(Fixed dividend, Fixed divisor) {
        if (divisor.raw == 0)
            return {};
        const Fixed shifted = Wrap(dividend.Bits() << fractionBits);
        return divisor.raw == -1 ? -shifted
                                 : FromRaw(shifted.raw / divisor.raw); // the least number / -1 traps
    }

    constexpr Fixed& operator+=(Fixed other) { return *this = *this + other; }

private:
    constexpr std::uint64_t Bits() const { return std::uint64_t(raw); }
    static constexpr Fixed Wrap(std::uint64_t bits) { return FromRaw(std::int64_t(bits)); }
};

// `0.55_fx`: read from the digits, without a float in between, and rounded to the nearest.
consteval Fixed operator""_fx(const char* digits) {
    std::int64_t number = 0;
    std::int64_t divisor = 1;
    for (bool isFraction = false; *digits; ++digits) {
        if (*digits == '.') {
            isFraction = true;
        } else {
            number = number * 10 + (*digits - '0');
            divisor *= isFraction ? 10 : 1;
        }
    }
    return Fixed::FromRaw((number * Fixed::rawOne + divisor / 2) / divisor);
}

constexpr Fixed Abs(Fixed value) { return value < 0 ? -value : value; }
constexpr Fixed Sign(Fixed value) { return value < 0 ? -1 : 1; }

std::uint64_t WholeRoot(std::uint64_t square); // rounded down
Fixed Sqrt(Fixed value);                       // zero for a negative one

// In radians.
Fixed Atan2(Fixed y, Fixed x);
Fixed Tan(Fixed angle);

} // namespace VidirIror
