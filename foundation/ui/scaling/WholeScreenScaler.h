#pragma once

#include "engine/scene/Component.h"

#include <glm/glm.hpp>

// Lets a view count on so many units at least, whatever the screen. What the screen has beyond that shape is
// added.
class WholeScreenScaler : public Component {
public:
    glm::vec2 landscape {1920, 1080};
    glm::vec2 portrait {1080, 1920};

protected:
    void OnCreated() override { Fit(); }
    void OnFrame() override { Fit(); }

private:
    void Fit();
};
