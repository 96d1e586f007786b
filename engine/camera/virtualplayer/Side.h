#pragma once

#include <array>

namespace virtualplayer {

// The player's own left and right. Games show the picture as a mirror does, so these are the screen's, too.
enum class Side { Left, Right };

constexpr std::array<Side, 2> sides {Side::Left, Side::Right};

constexpr Side Other(Side side) { return side == Side::Left ? Side::Right : Side::Left; }

// The sign of x on that side, in the room and in the camera's own picture.
constexpr float Outwards(Side side) { return side == Side::Left ? 1.0f : -1.0f; }

} // namespace virtualplayer
