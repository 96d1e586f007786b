#pragma once

#include "engine/render/Image.h"

#include <glm/glm.hpp>

#include <array>
#include <span>
#include <vector>

namespace virtualplayer {

// Red, green, blue and opacity.
inline std::uint8_t* PixelAt(Image& picture, glm::ivec2 position) {
    return &picture
                .bytes()[(std::size_t(position.y) * std::size_t(picture.size().x) + std::size_t(position.x))
                    * 4];
}

// Draws a lit mesh over a picture, with smooth edges.
class Rasterizer {
public:
    struct Corner {
        glm::vec2 pixel;
        float depth; // distance from the camera
        glm::vec3 color;
    };

    void Draw(Image& picture, std::span<const Corner> corners, std::span<const std::array<int, 3>> triangles);

private:
    // The mesh is drawn at twice the picture's size and averaged down.
    struct Sample {
        glm::vec3 color;
        float nearness; // 1 / depth, 0 where nothing was drawn
    };

    void Fill(const Corner& a, const Corner& b, const Corner& c);
    void Blend(Image& picture) const;

    glm::ivec2 origin_ {}; // in samples
    glm::ivec2 size_ {};
    std::vector<Sample> samples_;
};

} // namespace virtualplayer
