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

// Draws a lit mesh over a picture, with smooth edges: first the mesh by itself, then over the picture.
class Rasterizer {
public:
    struct Corner {
        glm::vec2 pixel;
        float depth; // distance from the camera
        glm::vec3 color;
    };

    void Draw(glm::ivec2 pictureSize, std::span<const Corner> corners,
        std::span<const std::array<int, 3>> triangles);
    void DrawOver(Image& picture) const;

private:
    void Fill(const Corner& a, const Corner& b, const Corner& c);
    void AverageSamples();

    glm::ivec2 origin_ {}; // in samples
    glm::ivec2 size_ {};

    // The mesh is drawn at twice the picture's size and averaged down. A sample is a color and its nearness,
    // 1 / depth; between two drawings all are 0. A pixel is a color and how much of it is covered.
    std::vector<glm::vec4> samples_;
    std::vector<glm::vec4> pixels_;
};

} // namespace virtualplayer
