/*
 * Builds a nickname from a random adjective, separator and name, sometimes with a digit at the
 * end, out of two JSON word lists in the assets.
 */
#include "games/pong/network/RandomNameGenerator.h"

#include "engine/core/Assets.h"
#include "engine/core/Random.h"
#include "engine/storage/Json.h"

#include <fstream>

namespace VidirIror::RandomNameGenerator {

static constexpr float chanceOfADigit = 0.2f;

static std::vector<std::string> ReadWords(const std::string& list) {
    std::ifstream file(AssetFile("RandomNameGenerator/" + list + ".json"));
    std::vector<std::string> words;
    for (const Json& word : ParseJson(std::string(std::istreambuf_iterator<char>(file), {})))
        words.push_back(ReadJson<std::string>(word));
    return words;
}

static const std::string& AnyOf(const std::vector<std::string>& words) {
    // The list must hold at least one word, or there is nothing to refer to.
    return words[Rng().Below(words.size())];
}

std::string Generate() {
    // Static, so the files are read on the first call only.
    static const std::vector<std::string> adjectives = ReadWords("adjectives"), names = ReadWords("names");
    static const std::vector<std::string> separators = {"-", "_", ""};
    std::string name = AnyOf(adjectives);
    name += AnyOf(separators);
    name += AnyOf(names);
    // About one name in five gets a digit.
    if (Rng().Between(0, 1) < chanceOfADigit)
        name += std::to_string(Rng().Below(9));
    return name;
}

} // namespace VidirIror::RandomNameGenerator
