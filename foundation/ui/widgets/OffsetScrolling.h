#pragma once

#include "engine/scene/Component.h"

#include <glm/glm.hpp>

// Moves a pattern through the UIImage on the same object, endlessly.
class OffsetScrolling : public Component {
public:
    glm::vec2 offsetSpeed {0}; // in widths and heights of the picture a second; it goes to the left and down

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    double start_ = 0;
};
