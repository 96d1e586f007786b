#pragma once

// Which hand bounced the ball, or from which to which it went.
enum class DribbleType {
    Unknown,
    Left,
    Right,
    LeftToRightCrossover,
    RightToLeftCrossover,
};

namespace DribbleTypeExtension {

constexpr const char* ToDebugString(DribbleType type) {
    switch (type) {
    case DribbleType::Left:
        return "left";
    case DribbleType::Right:
        return "right";
    case DribbleType::LeftToRightCrossover:
        return "leftToRight";
    case DribbleType::RightToLeftCrossover:
        return "rightToLeft";
    default:
        return "unknown";
    }
}

} // namespace DribbleTypeExtension
