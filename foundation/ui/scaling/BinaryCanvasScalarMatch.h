#pragma once

#include "engine/scene/Component.h"

// Makes the canvas on the same object fit the screen by its width, or on wide screens by its height: all that
// is planned for one shape can be seen on any other.
class BinaryCanvasScalarMatch : public Component {
public:
    float ratio = 16.0f / 9; // width : height; narrower screens get the first value
    float minMatch = 0;
    float maxMatch = 1;

protected:
    void OnStart() override;
};
