#include "games/jump/detection/GroundContact.h"

#include <algorithm>
#include <numeric>
#include <vector>

namespace BunnyHop {

// Each of these may be a quarter higher or lower before a recorded jump is missed, or anything else taken for
// one.
constexpr double memorySeconds = 2;
constexpr double takeOffSeconds = 0.35; // at most, from the lowest point of the feet
constexpr double blinkSeconds = 0.1;    // for which feet get lost that are in view
constexpr float leastFootRise = 0.03f;  // metres
constexpr float leastChestRise = 0.03f; // over its usual height
constexpr float leastStretch = 0.88f;   // of what it is when the player stands
constexpr float speedWithoutFeet = 1.1f;

static float Quantile(std::vector<float> values, float share) {
    const auto value = values.begin() + std::ptrdiff_t(share * float(values.size() - 1));
    std::ranges::nth_element(values, value);
    return *value;
}

std::optional<float> GroundContact::Sample::Stretch() const {
    if (!feet[0] || !feet[1])
        return std::nullopt;
    return chest - std::midpoint(*feet[0], *feet[1]);
}

void GroundContact::Add(const BodyHeights& heights, bool isJumping) {
    samples_.push_back({heights, isJumping});
    while (samples_.front().time < heights.time - memorySeconds)
        samples_.pop_front();
}

bool GroundContact::HasEnded(float risingSpeed) const {
    return HaveFeetLeftGround().value_or(risingSpeed > speedWithoutFeet) && IsAboveUsualHeight()
        && AreLegsStretched();
}

std::optional<bool> GroundContact::HaveFeetLeftGround() const {
    const Sample& now = samples_.back();
    bool isAnySeen = false;
    for (std::size_t side = 0; side < now.feet.size(); ++side) {
        if (!now.feet[side])
            continue;
        isAnySeen = true;
        float lowest = *now.feet[side];
        for (const Sample& sample : samples_)
            if (sample.feet[side] && sample.time >= now.time - takeOffSeconds)
                lowest = std::min(lowest, *sample.feet[side]);
        if (*now.feet[side] - lowest < leastFootRise)
            return false;
    }
    if (isAnySeen)
        return true;

    const bool wereSeenJustNow = std::ranges::any_of(samples_, [&](const Sample& sample) {
        return sample.time >= now.time - blinkSeconds && (sample.feet[0] || sample.feet[1]);
    });
    return wereSeenJustNow ? std::optional(false) : std::nullopt;
}

bool GroundContact::IsAboveUsualHeight() const {
    std::vector<float> heights;
    for (const Sample& sample : samples_)
        if (!sample.isJumping)
            heights.push_back(sample.chest);
    return samples_.back().chest > Quantile(heights, 0.5f) + leastChestRise;
}

bool GroundContact::AreLegsStretched() const {
    const std::optional<float> now = samples_.back().Stretch();
    std::vector<float> stretches;
    for (const Sample& sample : samples_)
        if (!sample.isJumping && sample.Stretch())
            stretches.push_back(*sample.Stretch());
    return !now || *now > leastStretch * Quantile(stretches, 0.8f);
}

} // namespace BunnyHop
