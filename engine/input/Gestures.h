#pragma once

#include "engine/input/Pointer.h"

// Exactly so many fingers are on the screen, and the first of them is lifted in this frame.
inline bool WasTappedWithFingers(std::size_t count) {
    const std::vector<Touch>& touches = ScreenTouches();
    return touches.size() == count && touches.front().phase == TouchPhase::Ended;
}
