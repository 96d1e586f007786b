#pragma once

#include "engine/scene/Component.h"

// Cuts everything below the object off at its rectangle, for the eye and for the pointer.
class ClipChildren : public Component {
public:
    float cornerRadius = 0;
};
