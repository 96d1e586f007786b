#pragma once

#include "engine/async/Event.h"

// What the system tells the program as a whole. The window reports it, components subscribe.
class Application {
public:
    Event<bool> focusChanged; // true when the keyboard is ours
    Event<bool> pauseChanged; // true on going to the background
    Event<> quitting;         // once, while everything is still there

    bool HasFocus() const { return hasFocus_; }
    bool IsPaused() const { return isPaused_; }
    bool IsQuitting() const { return isQuitting_; }

    // Without a change they do nothing.
    void SetFocus(bool hasFocus);
    void SetPaused(bool isPaused);

    // The program ends after this frame.
    void Quit();

private:
    bool hasFocus_ = true;
    bool isPaused_ = false;
    bool isQuitting_ = false;
};
