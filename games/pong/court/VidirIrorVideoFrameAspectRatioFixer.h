#pragma once // not used by the application yet

#include "engine/scene/Component.h"

#include <glm/glm.hpp>

namespace VidirIror {

// Keeps the AspectRatioFitter of the camera's picture, which is on the same object, in step with the screen.
class VidirIrorVideoFrameAspectRatioFixer : public Component {
public:
    float ComputeApectRatio() const;

protected:
    void OnFrame() override;

private:
    glm::ivec2 previousScreenSize_ {0};
};

} // namespace VidirIror
