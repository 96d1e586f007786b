#pragma once

#include "engine/camera/virtualplayer/Ball.h"
#include "engine/camera/virtualplayer/CameraView.h"
#include "engine/camera/virtualplayer/Look.h"
#include "engine/camera/virtualplayer/Rasterizer.h"
#include "engine/camera/virtualplayer/Skeleton.h"

#include <optional>

namespace virtualplayer {

// Somebody in a moment.
struct Figure {
    std::shared_ptr<const Body> body;
    Skeleton skeleton;
    Look look;
    std::optional<Ball> ball;
    float nearer = 0; // to the camera than the middle of the room, in metres
};

// Draws figures, the farthest first, and their shadows over a picture of the room.
class FigurePainter {
public:
    void Draw(Image& picture, const CameraView& view, const std::vector<Figure>& figures);
    void Draw(Image& picture, const CameraView& view, const Figure& figure) {
        Draw(picture, view, std::vector {figure});
    }

private:
    // One figure by itself.
    class Layer {
    public:
        void Draw(glm::ivec2 pictureSize, const CameraView& view, const Figure& figure);
        void DrawOver(Image& picture) const { rasterizer_.DrawOver(picture); }

    private:
        void AddCorner(glm::vec2 pictureSize, const CameraView& view, glm::vec3 position, glm::vec3 normal,
            glm::vec3 color);

        Rasterizer rasterizer_;
        std::vector<Rasterizer::Corner> corners_;
        std::vector<std::array<int, 3>> triangles_;
    };
    std::vector<Layer> layers_;
};

} // namespace virtualplayer
