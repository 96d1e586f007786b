#pragma once

#include <cstdint>
#include <string_view>

// A number that belongs to a text for good, for instance as the seed of something that only changes with it.
constexpr std::int32_t HashOf(std::string_view text) {
    std::uint32_t hashes[] {5381, 5381}; // of every other letter
    for (std::size_t i = 0; i < text.size(); ++i)
        hashes[i % 2] = hashes[i % 2] * 33 ^ static_cast<unsigned char>(text[i]);
    return std::int32_t(hashes[0] + hashes[1] * 1566083941);
}

static_assert(HashOf("abc") == 1099313834);
