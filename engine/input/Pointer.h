#pragma once

#include <glm/glm.hpp>

#include <vector>

enum class PointerButton { Left, Right, Middle };

enum class TouchPhase { Began, Moved, Stationary, Ended, Cancelled };

struct Touch {
    int finger = 0; // the same from begin to end
    TouchPhase phase = TouchPhase::Began;
    glm::vec2 position {0};
};

// Positions are in pixels of the window, y up from 0.

glm::vec2 PointerPosition(); // of the mouse or the first finger
bool WentDown(PointerButton button);
bool IsHeld(PointerButton button);
bool WentUp(PointerButton button);

const std::vector<Touch>& ScreenTouches();
