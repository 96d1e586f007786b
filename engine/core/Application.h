#pragma once

#include "engine/async/Event.h"
#include "engine/async/Lifetime.h"

#include <vector>

// What the system tells the program as a whole. The window reports it, components subscribe.
class Application {
public:
    Event<bool> focusChanged; // true when the keyboard is ours
    Event<bool> pauseChanged; // true on going to the background
    Event<> quitting;         // once, while everything is still there

    bool HasFocus() const { return hasFocus_; }
    bool IsPaused() const { return isPaused_; }

    // Without a change they do nothing.
    void SetFocus(bool hasFocus);
    void SetPaused(bool isPaused);

    // The program ends after this frame, unless that is put off.
    void Quit();

    // For work whose result must not be lost: frames go on while the lifetime lasts, for some seconds at
    // most.
    [[nodiscard]] Lifetime DelayQuit();
    bool MayEnd() const;

private:
    bool hasFocus_ = true;
    bool isPaused_ = false;
    bool isQuitting_ = false;
    double latestEnd_ = 0; // in real seconds
    std::vector<CancellationToken> unfinishedWork_;
};
