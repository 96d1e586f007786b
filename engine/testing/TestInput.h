#pragma once

#include "engine/input/Keys.h"
#include "engine/input/Pointer.h"

#include <string>

class SceneObject;

// Does with the running World what a person would do. What is pressed or moved here is seen by the next
// frame; whoever taps, types or drags runs the frames that this takes.
class TestInput {
public:
    TestInput();

    void Press(Key key); // and holds it
    void Release(Key key);
    void Tap(Key key); // down in one frame, up in the next
    void Type(const std::string& text);

    void MovePointer(glm::vec2 position);
    void Press(PointerButton button = PointerButton::Left);
    void Release(PointerButton button = PointerButton::Left);
    void Scroll(glm::vec2 notches);
    void Tap(glm::vec2 position);
    void Tap(SceneObject& element); // in its middle
    void Drag(glm::vec2 from, glm::vec2 to, float seconds = 0.2f);

    void Touch(int finger, TouchPhase phase, glm::vec2 position);

private:
    glm::vec2 position_ {0};
};
