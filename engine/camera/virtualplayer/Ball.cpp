#include "engine/camera/virtualplayer/Ball.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace virtualplayer {

static constexpr int rows = 40, columns = 80;

// 1 on a line, 0 beside it, with a soft edge.
static float Line(float distance, float halfWidth) {
    return std::clamp((halfWidth - std::abs(distance)) / 0.07f + 0.5f, 0.0f, 1.0f);
}

static glm::vec3 ColorAt(glm::vec3 position) {
    const glm::vec3 leather(0.86f, 0.42f, 0.16f), seams(0.08f);
    const float sideSeam =
        std::abs(position.x) - (0.55f + 0.25f * position.y * position.y - 0.1f * position.z * position.z);
    return glm::mix(
        leather, seams, std::max({Line(position.x, 0.03f), Line(position.y, 0.03f), Line(sideSeam, 0.03f)}));
}

Ball::Surface Ball::MakeSurface() const {
    Surface surface;
    for (int row = 0; row <= rows; ++row) {
        for (int column = 0; column <= columns; ++column) {
            const float down = std::numbers::pi_v<float> * float(row) / rows;
            const float around = 2 * std::numbers::pi_v<float> * float(column) / columns;
            const glm::vec3 normal(
                std::sin(down) * std::cos(around), std::cos(down), std::sin(down) * std::sin(around));
            surface.vertices.push_back({center + radius * normal, normal, ColorAt(turn * normal)});
        }
    }
    for (int row = 0; row < rows; ++row) {
        for (int column = 0; column < columns; ++column) {
            const int corner = row * (columns + 1) + column, below = corner + columns + 1;
            surface.triangles.push_back({corner, corner + 1, below});
            surface.triangles.push_back({corner + 1, below + 1, below});
        }
    }
    return surface;
}

} // namespace virtualplayer
