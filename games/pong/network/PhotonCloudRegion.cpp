/*
 * Translates between region codes and numbers by scanning one table both ways; what is not in it
 * gives nullopt.
 */
#include "games/pong/network/PhotonCloudRegion.h"

#include <algorithm>
#include <cctype>

namespace VidirIror::PhotonCloudRegion {

// Invitation codes carry these numbers between machines, so an entry must keep its number. Each
// must be unique and below 32, to fit in five bits.
static constexpr std::pair<std::string_view, int> regions[] = {{"asia", 3}, {"au", 5}, {"cae", 6}, {"cn", 7},
    {"eu", 9}, {"hk", 11}, {"in", 12}, {"jp", 13}, {"kr", 14}, {"ru", 17}, {"rue", 18}, {"sa", 19},
    {"tr", 20}, {"us", 21}, {"usw", 22}, {"za", 24}};

std::optional<int> ConvertToInt(std::string_view code) {
    const auto lowerCase = [](unsigned char letter) { return std::tolower(letter); };
    for (const auto& [name, number] : regions) {
        // Only the given code is lowered, as the table is in lower case already.
        if (std::ranges::equal(code, name, {}, lowerCase))
            return number;
    }
    return std::nullopt;
}

std::optional<std::string> ConvertToString(int number) {
    for (const auto& [name, known] : regions) {
        if (known == number)
            return std::string(name);
    }
    return std::nullopt;
}

} // namespace VidirIror::PhotonCloudRegion
