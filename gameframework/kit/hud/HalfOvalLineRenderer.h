#pragma once // not used by the application yet

#include "engine/scene/Component.h"

#include <glm/glm.hpp>

// Keeps the size of half an oval, for whoever draws one.
class HalfOvalLineRenderer : public Component {
public:
    glm::vec2 size {1};
};
