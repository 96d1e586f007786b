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

// Draws figures and their shadows over a picture of the room.
class FigurePainter {
public:
    void Draw(Image& picture, CameraView view, const Figure& figure);

private:
    void AddCorner(
        const Image& picture, const CameraView& view, glm::vec3 position, glm::vec3 normal, glm::vec3 color);

    Rasterizer rasterizer_;
    std::vector<Rasterizer::Corner> corners_;
    std::vector<std::array<int, 3>> triangles_;
};

} // namespace virtualplayer
