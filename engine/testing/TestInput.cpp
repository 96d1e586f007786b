#include "engine/testing/TestInput.h"

#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/ui/Interface.h"
#include "engine/ui/UIRectangle.h"

using Kind = InputEvent::Kind;

static constexpr float frameSeconds = 1.0f / 60;

static void Step() { World::Current().Step(frameSeconds); }

TestInput::TestInput() { Input::Current(); }

void TestInput::Press(Key key) { Input::Current().Post({.kind = Kind::KeyDown, .key = key}); }
void TestInput::Release(Key key) { Input::Current().Post({.kind = Kind::KeyUp, .key = key}); }

void TestInput::Tap(Key key) {
    Press(key);
    Step();
    Release(key);
    Step();
}

void TestInput::Type(const std::string& text) {
    Input::Current().Post({.kind = Kind::Text, .text = text});
    Step();
}

void TestInput::MovePointer(glm::vec2 position) {
    position_ = position;
    Input::Current().Post({.kind = Kind::PointerMoved, .position = position});
}

void TestInput::Press(PointerButton button) {
    Input::Current().Post({.kind = Kind::PointerDown, .button = button, .position = position_});
}

void TestInput::Release(PointerButton button) {
    Input::Current().Post({.kind = Kind::PointerUp, .button = button, .position = position_});
}

void TestInput::Scroll(glm::vec2 notches) {
    Input::Current().Post({.kind = Kind::Scrolled, .position = notches});
}

void TestInput::Tap(glm::vec2 position) {
    MovePointer(position);
    Press();
    Step();
    Release();
    Step();
}

void TestInput::Tap(SceneObject& element) {
    Interface::Current().LayOutCanvases(); // it may be new
    Tap(UIRectangle::On(element).screenCenter());
}

void TestInput::Drag(glm::vec2 from, glm::vec2 to, float seconds) {
    MovePointer(from);
    Press();
    Step();
    const int frames = std::max(2, int(seconds / frameSeconds));
    for (int i = 1; i <= frames; ++i) {
        MovePointer(glm::mix(from, to, float(i) / float(frames)));
        Step();
    }
    Release();
    Step();
}

void TestInput::Touch(int finger, TouchPhase phase, glm::vec2 position) {
    static constexpr Kind kinds[] {
        Kind::TouchBegan, Kind::TouchMoved, Kind::TouchMoved, Kind::TouchEnded, Kind::TouchCancelled};
    Input::Current().Post({.kind = kinds[int(phase)], .finger = finger, .position = position});
}
