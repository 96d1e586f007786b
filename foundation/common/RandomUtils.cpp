/*
 * Draws floats around a mean and strings of letters and digits, all from the generator that Rng()
 * returns.
 */
#include "foundation/common/RandomUtils.h"

#include <algorithm>
#include <cmath>
#include <string_view>

namespace RandomUtils {

float UniformMeanDelta(float mean, float delta, Clip clip) {
    const float lowest = mean - delta;
    // Only the lower end is clipped: mean 1 and delta 3 give 0 to 4 instead of -2 to 4.
    return Rng().Between(clip == Clip::BelowZero ? std::max(0.0f, lowest) : lowest, mean + delta);
}

float UniformMeanFractionalDelta(float mean, float fractionalDelta, Clip clip) {
    // The absolute value keeps the delta positive for a negative mean: -2 with a share of 0.5
    // gives -3 to -1.
    return UniformMeanDelta(mean, std::abs(mean) * fractionalDelta, clip);
}

std::string RandomAlphanumericString(int size) {
    static constexpr std::string_view letters =
        "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";
    std::string text(std::size_t(size), ' ');
    std::generate(text.begin(), text.end(), [] { return letters[Rng().Below(letters.size())]; });
    return text;
}

std::string NewParseObjectId(int size) { return RandomAlphanumericString(size); }
// The prefix comes on top of `size`, so 10 gives 16 characters.
std::string NewParseLocalId(int size) { return "local_" + RandomAlphanumericString(size); }

} // namespace RandomUtils
