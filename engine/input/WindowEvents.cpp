#include "engine/input/WindowEvents.h"

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/input/DroppedFiles.h"
#include "engine/input/Input.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <optional>

using Kind = InputEvent::Kind;

static const std::map<SDL_Scancode, Key>& KeysByScancode() {
    static const std::map<SDL_Scancode, Key> keys = [] {
        std::map<SDL_Scancode, Key> all {
            {SDL_SCANCODE_0, Key::Digit0},
            {SDL_SCANCODE_UP, Key::Up},
            {SDL_SCANCODE_DOWN, Key::Down},
            {SDL_SCANCODE_LEFT, Key::Left},
            {SDL_SCANCODE_RIGHT, Key::Right},
            {SDL_SCANCODE_RETURN, Key::Return},
            {SDL_SCANCODE_KP_ENTER, Key::Return},
            {SDL_SCANCODE_SELECT, Key::Return}, // the middle of a remote's cross
            {SDL_SCANCODE_ESCAPE, Key::Escape},
            {SDL_SCANCODE_AC_BACK, Key::Escape},
            {SDL_SCANCODE_SPACE, Key::Space},
            {SDL_SCANCODE_TAB, Key::Tab},
            {SDL_SCANCODE_BACKSPACE, Key::Backspace},
            {SDL_SCANCODE_DELETE, Key::Delete},
            {SDL_SCANCODE_HOME, Key::Home},
            {SDL_SCANCODE_END, Key::End},
            {SDL_SCANCODE_PAGEUP, Key::PageUp},
            {SDL_SCANCODE_PAGEDOWN, Key::PageDown},
            {SDL_SCANCODE_MINUS, Key::Minus},
            {SDL_SCANCODE_EQUALS, Key::Equals},
            {SDL_SCANCODE_COMMA, Key::Comma},
            {SDL_SCANCODE_PERIOD, Key::Period},
            {SDL_SCANCODE_SLASH, Key::Slash},
            {SDL_SCANCODE_GRAVE, Key::BackQuote},
            {SDL_SCANCODE_LSHIFT, Key::LeftShift},
            {SDL_SCANCODE_RSHIFT, Key::RightShift},
            {SDL_SCANCODE_LCTRL, Key::LeftControl},
            {SDL_SCANCODE_RCTRL, Key::RightControl},
            {SDL_SCANCODE_LALT, Key::LeftAlt},
            {SDL_SCANCODE_RALT, Key::RightAlt},
        };
        const auto addRow = [&](SDL_Scancode first, Key firstKey, int count) {
            for (int i = 0; i < count; ++i)
                all[SDL_Scancode(first + i)] = Key(int(firstKey) + i);
        };
        addRow(SDL_SCANCODE_1, Key::Digit1, 9);
        addRow(SDL_SCANCODE_F1, Key::F1, 12);
        return all;
    }();
    return keys;
}

// Letters go by what is written on them, if that is Latin; the others by their place.
static std::optional<Key> KeyOf(const SDL_Keysym& key) {
    if (key.sym >= SDLK_a && key.sym <= SDLK_z)
        return Key(int(Key::A) + key.sym - SDLK_a);
    if (key.sym > 127 && key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z)
        return Key(int(Key::A) + key.scancode - SDL_SCANCODE_A);
    const auto found = KeysByScancode().find(key.scancode);
    return found == KeysByScancode().end() ? std::nullopt : std::optional(found->second);
}

static std::optional<Key> KeyOf(Uint8 controllerButton) {
    switch (controllerButton) {
    case SDL_CONTROLLER_BUTTON_A:
        return Key::JoystickButton0;
    case SDL_CONTROLLER_BUTTON_B:
        return Key::Escape;
    case SDL_CONTROLLER_BUTTON_DPAD_UP:
        return Key::Up;
    case SDL_CONTROLLER_BUTTON_DPAD_DOWN:
        return Key::Down;
    case SDL_CONTROLLER_BUTTON_DPAD_LEFT:
        return Key::Left;
    case SDL_CONTROLLER_BUTTON_DPAD_RIGHT:
        return Key::Right;
    default:
        return std::nullopt;
    }
}

// The window counts in points from the top, we in pixels from the bottom.
static glm::vec2 ToPixels(Uint32 windowId, glm::vec2 point) {
    SDL_Window* window = SDL_GetWindowFromID(windowId);
    if (!window)
        return point;
    glm::ivec2 points {1}, pixels {1};
    SDL_GetWindowSize(window, &points.x, &points.y);
    SDL_GL_GetDrawableSize(window, &pixels.x, &pixels.y);
    const glm::vec2 share = point / glm::vec2(points);
    return glm::vec2(share.x, 1 - share.y) * glm::vec2(pixels);
}

static glm::vec2 TouchToPixels(const SDL_TouchFingerEvent& touch) {
    glm::ivec2 points {1};
    if (SDL_Window* window = SDL_GetWindowFromID(touch.windowID))
        SDL_GetWindowSize(window, &points.x, &points.y);
    return ToPixels(touch.windowID, glm::vec2(touch.x, touch.y) * glm::vec2(points));
}

// Numbers the fingers on the screen from 0, whatever the system calls them.
static int FingerNumber(SDL_FingerID id, bool isGoing) {
    static std::map<SDL_FingerID, int> numbers;
    const auto isTaken = [](int number) {
        return std::any_of(
            numbers.begin(), numbers.end(), [&](auto& known) { return known.second == number; });
    };
    if (!numbers.contains(id)) {
        int number = 0;
        while (isTaken(number))
            ++number;
        numbers[id] = number;
    }
    const int number = numbers[id];
    if (isGoing)
        numbers.erase(id);
    return number;
}

static PointerButton ButtonOf(Uint8 button) {
    return button == SDL_BUTTON_RIGHT ? PointerButton::Right
        : button == SDL_BUTTON_MIDDLE ? PointerButton::Middle
                                      : PointerButton::Left;
}

namespace {

// Hidden while nobody moves the mouse, for it would lie on the picture while people play.
class MouseArrow {
public:
    void Show() {
        lastMotion_ = Now().realSeconds();
        SDL_ShowCursor(SDL_ENABLE);
    }

    void HideAtRest() const {
        constexpr double secondsShown = 3;
        if (Now().realSeconds() >= lastMotion_ + secondsShown)
            SDL_ShowCursor(SDL_DISABLE);
    }

private:
    double lastMotion_ = Now().realSeconds();
};

} // namespace

static MouseArrow& Arrow() { return World::Current().services.Get<MouseArrow>(); }

// Untouched sticks rest near the middle, not in it.
static float StickPosition(Sint16 value) {
    constexpr float deadZone = 0.2f;
    const float position = float(value) / 32767;
    const float beyond = std::max(std::abs(position) - deadZone, 0.0f) / (1 - deadZone);
    return std::copysign(beyond, position);
}

static void PostKey(Input& input, std::optional<Key> key, Kind kind) {
    if (key)
        input.Post({.kind = kind, .key = *key});
}

static void PostTouch(Input& input, const SDL_TouchFingerEvent& touch, Kind kind) {
    input.Post({.kind = kind,
        .finger = FingerNumber(touch.fingerId, kind == Kind::TouchEnded),
        .position = TouchToPixels(touch)});
}

static void TellApplication(const SDL_WindowEvent& event) {
    Application& application = World::Current().application;
    switch (event.event) {
    case SDL_WINDOWEVENT_FOCUS_GAINED:
        return application.SetFocus(true);
    case SDL_WINDOWEVENT_FOCUS_LOST:
        return application.SetFocus(false);
    case SDL_WINDOWEVENT_MINIMIZED:
        return application.SetPaused(true);
    case SDL_WINDOWEVENT_RESTORED:
        return application.SetPaused(false);
    }
}

// The files of one drop come one by one, and then its end.
static void CollectDrop(const SDL_DropEvent& drop) {
    static std::vector<std::filesystem::path> files;
    if (drop.type == SDL_DROPFILE)
        files.emplace_back(drop.file);
    SDL_free(drop.file);
    if (drop.type != SDL_DROPCOMPLETE || files.empty())
        return;
    glm::ivec2 pointer {0};
    SDL_GetMouseState(&pointer.x, &pointer.y);
    DroppedFiles::Current().dropped.Raise(std::exchange(files, {}), ToPixels(drop.windowID, pointer));
}

static void Post(Input& input, const SDL_Event& event) {
    switch (event.type) {
    case SDL_QUIT:
        return World::Current().application.Quit();
    case SDL_WINDOWEVENT:
        return TellApplication(event.window);

    case SDL_KEYDOWN:
        return PostKey(input, KeyOf(event.key.keysym), event.key.repeat ? Kind::KeyRepeated : Kind::KeyDown);
    case SDL_KEYUP:
        return PostKey(input, KeyOf(event.key.keysym), Kind::KeyUp);
    case SDL_TEXTINPUT:
        return input.Post({.kind = Kind::Text, .text = event.text.text});

    case SDL_MOUSEMOTION:
        if (event.motion.which == SDL_TOUCH_MOUSEID) // touches come by themselves
            return;
        Arrow().Show();
        return input.Post({.kind = Kind::PointerMoved,
            .position = ToPixels(event.motion.windowID, {event.motion.x, event.motion.y})});
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        if (event.button.which != SDL_TOUCH_MOUSEID)
            input.Post({.kind = event.type == SDL_MOUSEBUTTONDOWN ? Kind::PointerDown : Kind::PointerUp,
                .button = ButtonOf(event.button.button),
                .position = ToPixels(event.button.windowID, {event.button.x, event.button.y})});
        return;
    case SDL_MOUSEWHEEL:
        return input.Post({.kind = Kind::Scrolled, .position = {event.wheel.preciseX, event.wheel.preciseY}});

    case SDL_FINGERDOWN:
        return PostTouch(input, event.tfinger, Kind::TouchBegan);
    case SDL_FINGERMOTION:
        return PostTouch(input, event.tfinger, Kind::TouchMoved);
    case SDL_FINGERUP:
        return PostTouch(input, event.tfinger, Kind::TouchEnded);

    case SDL_DROPFILE:
    case SDL_DROPTEXT:
    case SDL_DROPCOMPLETE:
        CollectDrop(event.drop);
        return;

    case SDL_CONTROLLERDEVICEADDED:
        SDL_GameControllerOpen(event.cdevice.which);
        return;
    case SDL_CONTROLLERBUTTONDOWN:
        return PostKey(input, KeyOf(event.cbutton.button), Kind::KeyDown);
    case SDL_CONTROLLERBUTTONUP:
        return PostKey(input, KeyOf(event.cbutton.button), Kind::KeyUp);
    case SDL_CONTROLLERAXISMOTION:
        if (event.caxis.axis == SDL_CONTROLLER_AXIS_LEFTX)
            input.stick.x = StickPosition(event.caxis.value);
        if (event.caxis.axis == SDL_CONTROLLER_AXIS_LEFTY)
            input.stick.y = -StickPosition(event.caxis.value);
        return;
    }
}

void PostWindowEvents(Input& input) {
    SDL_Event event;
    while (SDL_PollEvent(&event))
        Post(input, event);
    Arrow().HideAtRest();
}

void OpenGameControllers() {
    if (SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER) != 0)
        Log(LogLevel::Warning, std::string("No game controllers: ") + SDL_GetError());
}

void ReportTypedText(bool isWanted) { isWanted ? SDL_StartTextInput() : SDL_StopTextInput(); }
