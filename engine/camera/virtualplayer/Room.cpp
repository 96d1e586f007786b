#include "engine/camera/virtualplayer/Room.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace virtualplayer {

namespace {
constexpr float wallZ = -1.7f;

struct Panel { // a flat thing on the wall
    glm::vec2 low, high;
    glm::vec3 color;
};
const std::array<Panel, 9> panels {{
    {{-9, 0}, {9, 0.09f}, {0.93f, 0.92f, 0.90f}},              // skirting
    {{-2.55f, 1.25f}, {-1.65f, 2.35f}, {0.97f, 0.97f, 0.96f}}, // window
    {{-2.48f, 1.32f}, {-2.12f, 2.28f}, {0.78f, 0.88f, 0.95f}},
    {{-2.08f, 1.32f}, {-1.72f, 2.28f}, {0.78f, 0.88f, 0.95f}},
    {{1.35f, 1.35f}, {2.05f, 1.90f}, {0.35f, 0.27f, 0.22f}}, // framed print
    {{1.40f, 1.40f}, {2.00f, 1.85f}, {0.95f, 0.93f, 0.88f}},
    {{1.50f, 1.45f}, {1.90f, 1.62f}, {0.55f, 0.70f, 0.68f}},
    {{1.30f, 0.12f}, {2.50f, 0.72f}, {0.72f, 0.56f, 0.40f}}, // sideboard
    {{1.27f, 0.70f}, {2.53f, 0.75f}, {0.80f, 0.65f, 0.48f}},
}};

float Chance(int a, int b) {
    const float value = std::sin(a * 12.9898f + b * 78.233f) * 43758.5453f;
    return value - std::floor(value);
}

glm::vec3 Wall(glm::vec2 point) {
    glm::vec3 color = glm::vec3(0.62f, 0.71f, 0.73f) * (1.02f - 0.06f * std::abs(point.x + 0.8f));
    for (const Panel& panel : panels) {
        const glm::vec2 outside = glm::max(glm::max(panel.low - point, point - panel.high), 0.0f);
        const float distance = glm::length(outside);
        if (distance == 0) {
            color = panel.color * (1.03f - 0.05f * std::abs(point.x + 0.8f));
        } else if (distance < 0.05f) {
            color *= 0.94f + 1.2f * distance;
        }
    }
    return color;
}

glm::vec3 Floor(glm::vec2 point) {
    const float row = point.x / 0.14f;
    const int board = int(std::floor(row));
    const float along = point.y / 1.3f + Chance(board, 1);
    const float seam = std::min(row - board, board + 1 - row) * 0.14f;
    const float grain = 0.02f * std::sin(point.x * 260 + 3 * std::sin(point.y * 9 + board));
    const float light = 0.92f + 0.12f * Chance(board, int(std::floor(along))) + grain;
    return glm::vec3(0.70f, 0.55f, 0.40f) * light * (seam < 0.003f ? 0.8f : 1.0f);
}
} // namespace

Image PaintRoom(const CameraView& view, glm::ivec2 size) {
    constexpr int fineness = 3;
    Image picture(size);
    for (int y = 0; y < size.y; ++y) {
        for (int x = 0; x < size.x; ++x) {
            glm::vec3 sum(0);
            for (int i = 0; i < fineness * fineness; ++i) {
                const glm::vec2 part = (glm::vec2(i % fineness, i / fineness) + 0.5f) / float(fineness);
                const glm::vec3 wall = view.WorldPoint((glm::vec2(x, y) + part) / glm::vec2(size), wallZ);
                const float share = view.eyeHeight / std::max(1e-3f, view.eyeHeight - wall.y);
                sum += wall.y > 0 ? Wall(wall)
                                  : Floor({wall.x * share, view.distance - (view.distance - wallZ) * share});
            }
            // A little noise hides the steps between neighbouring shades.
            const glm::vec3 color =
                glm::clamp(sum / float(fineness * fineness), 0.0f, 1.0f) * 254.0f + Chance(x, y);
            picture.SetPixel(x, y, {glm::u8vec3(color), 255});
        }
    }
    return picture;
}

} // namespace virtualplayer
