#pragma once

#include "engine/input/Keys.h"
#include "engine/input/Pointer.h"

#include <string>

class SceneObject;

// Does with the running World what a person would do: what is pressed here is seen by the next frame.
// Tap, Click and Drag run the frames they need.
class TestInput {
public:
    void Press(Key key); // and holds it
    void Release(Key key);
    void Tap(Key key); // down in one frame, up in the next
    void Type(const std::string& text);

    void MovePointer(glm::vec2 position);
    void Press(PointerButton button = PointerButton::Left);
    void Release(PointerButton button = PointerButton::Left);
    void Scroll(glm::vec2 notches);
    void Tap(glm::vec2 position);
    void Tap(SceneObject& element); // in the middle of its rectangle
    void Drag(glm::vec2 from, glm::vec2 to, float seconds = 0.2f);

    void Touch(int finger, TouchPhase phase, glm::vec2 position);
};
