#include "engine/input/Input.h"

#include "engine/core/World.h"
#include "engine/input/WindowEvents.h"

#include <algorithm>

Input& Input::Current() { return World::Current().services.Get<Input>(); }

Input::Input() {
    World& world = World::Current();
    world.frameBeginning.Subscribe(world.lifetime(), [this] { Deliver(); });
}

void Input::ReadWindow() {
    readsWindow_ = true;
    OpenGameControllers();
    SetTyping(false);
}

void Input::SetTyping(bool isTyping) {
    wasTyping_ |= isTyping_;
    isTyping_ = isTyping;
    if (readsWindow_)
        ReportTypedText(isTyping);
}

void Input::Press::Set(bool isNowHeld) {
    wentDown |= isNowHeld && !isHeld;
    wentUp |= !isNowHeld && isHeld;
    isHeld = isNowHeld;
}

static bool BelongsToText(Key key) {
    const bool isModifier = key >= Key::LeftShift && key <= Key::RightAlt;
    const bool isFunctionKey = key >= Key::F1 && key <= Key::F12;
    return !isModifier && !isFunctionKey;
}

Input::Press Input::keyPress(Key key) const {
    return (isTyping_ || wasTyping_) && BelongsToText(key) ? Press() : keys_[std::size_t(key)];
}

void Input::Deliver() {
    BeginFrame();
    if (readsWindow_)
        PostWindowEvents(*this);

    while (!waiting_.empty() && !HasToWait(waiting_.front())) {
        const InputEvent event = std::move(waiting_.front());
        waiting_.pop_front();
        Apply(event);
        happened.Raise(event);
    }
}

void Input::BeginFrame() {
    for (Press& press : keys_)
        press.wentDown = press.wentUp = false;
    for (Press& press : buttons_)
        press.wentDown = press.wentUp = false;
    anyWentDown_ = false;
    wasTyping_ = false;

    std::erase_if(touches_, [](Touch& touch) {
        return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled;
    });
    for (Touch& touch : touches_)
        touch.phase = TouchPhase::Stationary;
}

// Nothing changes twice in one frame, or somebody who asks in each frame would miss it.
bool Input::HasToWait(const InputEvent& event) const {
    using Kind = InputEvent::Kind;
    switch (event.kind) {
    case Kind::KeyDown:
    case Kind::KeyUp:
        return keys_[std::size_t(event.key)].HasChanged();
    case Kind::PointerDown:
    case Kind::PointerUp:
        return buttons_[std::size_t(event.button)].HasChanged();
    case Kind::TouchBegan:
    case Kind::TouchMoved:
    case Kind::TouchEnded:
    case Kind::TouchCancelled:
        return std::any_of(touches_.begin(), touches_.end(), [&](const Touch& touch) {
            const bool isNew = touch.phase == TouchPhase::Began;
            const bool isGone = touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled;
            return touch.finger == event.finger && (isNew || isGone);
        });
    default:
        return false;
    }
}

void Input::Apply(const InputEvent& event) {
    using Kind = InputEvent::Kind;
    switch (event.kind) {
    case Kind::KeyDown:
    case Kind::KeyUp:
        keys_[std::size_t(event.key)].Set(event.kind == Kind::KeyDown);
        break;
    case Kind::PointerDown:
    case Kind::PointerUp:
        pointerPosition_ = event.position;
        buttons_[std::size_t(event.button)].Set(event.kind == Kind::PointerDown);
        break;
    case Kind::PointerMoved:
        pointerPosition_ = event.position;
        break;
    case Kind::TouchBegan:
        ApplyTouch(event, TouchPhase::Began);
        break;
    case Kind::TouchMoved:
        ApplyTouch(event, TouchPhase::Moved);
        break;
    case Kind::TouchEnded:
        ApplyTouch(event, TouchPhase::Ended);
        break;
    case Kind::TouchCancelled:
        ApplyTouch(event, TouchPhase::Cancelled);
        break;
    case Kind::KeyRepeated:
    case Kind::Text:
    case Kind::Scrolled:
        break;
    }
    anyWentDown_ |=
        event.kind == Kind::KeyDown || event.kind == Kind::PointerDown || event.kind == Kind::TouchBegan;
}

void Input::ApplyTouch(const InputEvent& event, TouchPhase phase) {
    auto touch = std::find_if(
        touches_.begin(), touches_.end(), [&](const Touch& known) { return known.finger == event.finger; });
    if (touch == touches_.end())
        touch = touches_.insert(touch, Touch {.finger = event.finger});
    touch->phase = phase;
    touch->position = event.position;

    if (event.finger == 0) {
        pointerPosition_ = event.position;
        buttons_[std::size_t(PointerButton::Left)].Set(
            phase != TouchPhase::Ended && phase != TouchPhase::Cancelled);
    }
}

bool WentDown(Key key) { return Input::Current().keyPress(key).wentDown; }
bool IsHeld(Key key) { return Input::Current().keyPress(key).isHeld; }
bool WentUp(Key key) { return Input::Current().keyPress(key).wentUp; }
bool AnyKeyWentDown() { return Input::Current().anyWentDown(); }

glm::vec2 PointerPosition() { return Input::Current().pointerPosition(); }
bool WentDown(PointerButton button) { return Input::Current().buttonPress(button).wentDown; }
bool IsHeld(PointerButton button) { return Input::Current().buttonPress(button).isHeld; }
bool WentUp(PointerButton button) { return Input::Current().buttonPress(button).wentUp; }

const std::vector<Touch>& ScreenTouches() { return Input::Current().touches(); }

static float AxisValue(Key negative, Key positive, Key negativeLetter, Key positiveLetter, float stick) {
    const bool isNegative = IsHeld(negative) || IsHeld(negativeLetter);
    const bool isPositive = IsHeld(positive) || IsHeld(positiveLetter);
    return std::clamp(float(isPositive) - float(isNegative) + stick, -1.0f, 1.0f);
}

float HorizontalAxis() { return AxisValue(Key::Left, Key::Right, Key::A, Key::D, Input::Current().stick.x); }
float VerticalAxis() { return AxisValue(Key::Down, Key::Up, Key::S, Key::W, Input::Current().stick.y); }
