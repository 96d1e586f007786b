#include "games/jump/detection/GroundContact.h"

#include <algorithm>
#include <ranges>
#include <vector>

namespace BunnyHop {

// Each of these may be a tenth higher or lower before a recorded jump is missed, or anything else taken for
// one.
constexpr double memorySeconds = 2;
constexpr double takeOffSeconds = 0.35; // at most, from the lowest point of the body
constexpr double quickTakeOffSeconds = 0.25;
constexpr float leastChestRise = 0.04f; // over its usual height, in metres
constexpr float mostBelowHighest = 0.07f;
constexpr float leastFootRise = 0.018f; // one pixel of a player who stands 3 m away
constexpr float leastKneeRise = 0.5f;   // of the chest's; while the legs stretch it is less

void GroundContact::Add(const BodyHeights& heights, bool isJumping) {
    samples_.push_back({heights, isJumping});
    while (samples_.front().time < heights.time - memorySeconds)
        samples_.pop_front();
    samples_.back().isInAir |= AreFeetOff();
}

bool GroundContact::HasEnded() const {
    return IsAboveUsualHeight() && !IsAnyFootDown() && !AreLegsStretching();
}

// Players who squat again and again are half of the time below the height at which they stand. The time that
// quick hoppers spend in the air doesn't count.
bool GroundContact::IsAboveUsualHeight() const {
    std::vector<float> heights;
    for (const Sample& sample : samples_)
        if (!sample.isInAir)
            heights.push_back(sample.chest);
    if (heights.empty())
        return true;
    std::ranges::sort(heights);
    const auto quantile = [&](float share) {
        return heights[std::size_t(share * float(heights.size() - 1))];
    };
    return samples_.back().chest
        > std::max(quantile(0.5f) + leastChestRise, quantile(0.9f) - mostBelowHighest);
}

GroundContact::Samples::const_iterator GroundContact::TakeOffBegin() const {
    return std::ranges::lower_bound(samples_, samples_.back().time - takeOffSeconds, {}, &Sample::time);
}

bool GroundContact::AreFeetOff() const {
    const BodyHeights::Pair& feet = samples_.back().feet;
    return feet[0] && feet[1] && !IsAnyFootDown();
}

// A foot that has just come into view says nothing about where it was.
bool GroundContact::IsAnyFootDown() const {
    const std::ranges::subrange takeOff(TakeOffBegin(), samples_.end());
    for (std::size_t side = 0; side < samples_.back().feet.size(); ++side) {
        const auto footOf = [side](const Sample& sample) { return sample.feet[side]; };
        const std::optional<float> lowest = std::ranges::min(takeOff | std::views::transform(footOf));
        if (lowest && *samples_.back().feet[side] < *lowest + leastFootRise)
            return true;
    }
    return false;
}

// Knees that have come into view were below its edge. Without any the time tells: getting up takes longer
// than a jump's take-off.
bool GroundContact::AreLegsStretching() const {
    const Sample& now = samples_.back();
    const Sample& lowest = *std::ranges::min_element(TakeOffBegin(), samples_.end(), {}, &Sample::chest);
    bool haveKneesRisen = false;
    for (std::size_t side = 0; side < now.knees.size(); ++side) {
        if (!now.knees[side])
            continue;
        const float rise = *now.knees[side] - lowest.knees[side].value_or(now.lowestSure);
        const bool hasRisen = rise >= leastKneeRise * (now.chest - lowest.chest);
        if (lowest.knees[side] && !hasRisen)
            return true;
        haveKneesRisen |= hasRisen;
    }
    return !haveKneesRisen && now.time - lowest.time > quickTakeOffSeconds;
}

} // namespace BunnyHop
