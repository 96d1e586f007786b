#pragma once

#include "engine/camera/virtualplayer/LimbAngles.h"
#include "engine/render/Picture.h"
#include "engine/render/Renderer.h"

#include <opencv2/core/mat.hpp>

namespace Tarn::HoleInAWall {

// A wall of gym mats with a hole in the shape of a body. Its object is in the middle of its foot.
class Wall : public Renderer {
public:
    // Set by the animation
    float nearness = 0; // its scale; 1 when it has arrived
    float opacity = 1;
    float collapse = 0; // from 0 to 1 the mats tumble down

    void CutHole(const virtualplayer::LimbAngles& angles);
    const std::optional<virtualplayer::LimbAngles>& hole() const { return hole_; }

    void Draw(Drawing& drawing) override;

private:
    void DrawTumblingMat(Drawing& drawing, const glm::mat4& place, int column, int row) const;

    std::optional<virtualplayer::LimbAngles> hole_;
    cv::Mat mats_; // without any hole
    std::shared_ptr<Texture> picture_;
};

} // namespace Tarn::HoleInAWall
