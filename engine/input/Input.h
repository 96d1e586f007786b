#pragma once

#include "engine/async/Event.h"
#include "engine/input/Keys.h"
#include "engine/input/Pointer.h"

#include <array>
#include <deque>
#include <string>

// Something that a person did.
struct InputEvent {
    enum class Kind {
        KeyDown,
        KeyRepeated, // still held, for typing
        KeyUp,
        Text,
        PointerMoved,
        PointerDown,
        PointerUp,
        Scrolled,
        TouchBegan,
        TouchMoved,
        TouchEnded,
        TouchCancelled,
    };

    Kind kind = Kind::KeyDown;
    Key key = Key::Count;
    PointerButton button = PointerButton::Left;
    int finger = 0;
    glm::vec2 position {0}; // in pixels, y up; of a wheel: how far it turned
    std::string text;
};

// The devices of a world. What happens between two frames is delivered when the next one begins, one after
// the other; what went down or up then reads so until the frame is over. A key, button or finger that came
// and went between two frames is down in one and goes up in the next, and what follows waits as well. The
// first finger also counts as the pointer with its left button.
class Input {
public:
    static Input& Current();

    Input();

    // From now on the window's events come to this world, those of the application included.
    void ReadWindow();

    void Post(InputEvent event) { waiting_.push_back(std::move(event)); }

    Event<InputEvent> happened;

    // While somebody types, the keys belong to the text: nobody else sees more of them than the function
    // keys and Shift, Control and Alt. So Escape ends the typing, and closes nothing.
    void SetTyping(bool isTyping);

    struct Press {
        bool isHeld = false;
        bool wentDown = false; // in this frame
        bool wentUp = false;

        void Set(bool isNowHeld);
        bool HasChanged() const { return wentDown || wentUp; }
    };

    Press keyPress(Key key) const;
    Press buttonPress(PointerButton button) const { return buttons_[std::size_t(button)]; }
    bool anyWentDown() const { return anyWentDown_; }
    const glm::vec2& pointerPosition() const { return pointerPosition_; }
    const std::vector<Touch>& touches() const { return touches_; }
    glm::vec2 stick {0};

private:
    void Deliver();
    void BeginFrame();
    bool HasToWait(const InputEvent& event) const;
    void Apply(const InputEvent& event);
    void ApplyTouch(const InputEvent& event, TouchPhase phase);

    bool readsWindow_ = false;
    bool isTyping_ = false;
    bool wasTyping_ = false; // in this frame: the key that ended it is none for others
    std::deque<InputEvent> waiting_;
    std::array<Press, std::size_t(Key::Count)> keys_;
    std::array<Press, 3> buttons_;
    bool anyWentDown_ = false;
    glm::vec2 pointerPosition_ {0};
    std::vector<Touch> touches_;
};
