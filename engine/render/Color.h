#pragma once

#include <cstdint>

// Red, green, blue and opacity from 0 to 1, as they are written in a design: no gamma, opacity apart.
struct Color {
    float red = 1;
    float green = 1;
    float blue = 1;
    float alpha = 1;

    // `Color::Hex(0x17123F)`
    static constexpr Color Hex(std::uint32_t value) {
        return {float(value >> 16 & 255) / 255, float(value >> 8 & 255) / 255, float(value & 255) / 255, 1};
    }

    static constexpr Color Bytes(int red, int green, int blue, int alpha = 255) {
        return {float(red) / 255, float(green) / 255, float(blue) / 255, float(alpha) / 255};
    }

    constexpr Color WithAlpha(float newAlpha) const { return {red, green, blue, newAlpha}; }

    bool operator==(const Color&) const = default;
};

constexpr Color operator*(const Color& a, const Color& b) {
    return {a.red * b.red, a.green * b.green, a.blue * b.blue, a.alpha * b.alpha};
}

constexpr Color operator+(const Color& a, const Color& b) {
    return {a.red + b.red, a.green + b.green, a.blue + b.blue, a.alpha + b.alpha};
}

// The colour on the way from a (0) to b (1).
constexpr Color Mix(const Color& a, const Color& b, float way) {
    return {a.red + (b.red - a.red) * way, a.green + (b.green - a.green) * way,
        a.blue + (b.blue - a.blue) * way, a.alpha + (b.alpha - a.alpha) * way};
}

constexpr Color white {1, 1, 1, 1};
constexpr Color black {0, 0, 0, 1};
constexpr Color transparent {0, 0, 0, 0};
