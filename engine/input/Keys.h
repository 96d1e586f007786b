#pragma once

#include <string_view>

// The keys the application reads. A TV remote and a game pad send the arrows, Return, Escape and
// JoystickButton0.
// clang-format off
enum class Key {
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    Up, Down, Left, Right,
    Return, Escape, Space, Tab, Backspace, Delete, Home, End, PageUp, PageDown,
    Minus, Equals, Comma, Period, Slash, BackQuote,
    LeftShift, RightShift, LeftControl, RightControl, LeftAlt, RightAlt,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    JoystickButton0,
    Count
};
// clang-format on

// In this frame; any number of components may ask.
bool WentDown(Key key);
bool IsHeld(Key key);
bool WentUp(Key key);
bool AnyKeyWentDown(); // or a button of the pointer

// "a", "7", "up", "return", "left shift", "f1", "joystick button 0". Throws for a name it does not know.
Key KeyNamed(std::string_view name);

// -1 to 1, from the arrows, A and D, or the game pad's stick.
float HorizontalAxis();
float VerticalAxis();
