#pragma once

#include <optional>

namespace BodyAreaHitDetector {

// How well a body meets an area. Tests that can fail return an optional one.
enum class AlignmentQuality { Perfect, Good };

namespace HitQualityExtensions {

constexpr bool IsPerfect(const std::optional<AlignmentQuality>& quality) {
    return quality == AlignmentQuality::Perfect;
}

} // namespace HitQualityExtensions

} // namespace BodyAreaHitDetector
