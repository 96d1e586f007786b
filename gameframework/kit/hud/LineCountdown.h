#pragma once // not used by the application yet

#include "engine/scene/Component.h"

class LineRenderer;

enum class LineCountdownDirection {
    FromStartToEnd, // the line grows from its first point
    FromEndToStart, // it shrinks back to it
};

// Shows a time by the length of the line on the same object.
class LineCountdown : public Component {
public:
    float animationDuration = 5; // seconds
    LineCountdownDirection direction = LineCountdownDirection::FromStartToEnd;

protected:
    void OnStart() override;
};
