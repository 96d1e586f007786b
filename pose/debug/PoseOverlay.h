#pragma once

#include "engine/render/Color.h"
#include "engine/render/Renderer.h"
#include "pose/body/PoseDetection.h"

class Drawing;

// Draws the players' skeletons and boxes sharply over the camera's picture, which fills a rectangle around
// the object.
class PoseOverlay : public Renderer {
public:
    glm::vec2 pictureSize {0}; // in world units
    std::optional<PoseDetection> detection;

    void Draw(Drawing& drawing) override;

private:
    glm::vec3 PlaceOf(const cv::Point2d& framePoint) const;
    void DrawPlayer(Drawing& drawing, const Pose& pose, const Color& color) const;
    void DrawBox(Drawing& drawing, const std::optional<cv::Rect2d>& box, const Color& color) const;
};
