#pragma once // not used by the application yet

#include "engine/scene/Component.h"

#include <glm/glm.hpp>

// Keeps what the perspective camera on the same object sees from side to side on narrow screens: there it
// sees more above and below. In place of the camera's own `leastAspect`.
class PerspectiveCameraAspectRatioFitter : public Component {
public:
    float aspectRatio = 16.0f / 9; // width : height that the camera is set up for

    float ComputeFieldOfView() const; // on the present screen, in degrees

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    float targetVerticalFieldOfView_ = 0;
    float targetHorizontalFieldOfView_ = 0;
    glm::ivec2 previousScreenSize_ {0};
};
