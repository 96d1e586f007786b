#include "engine/core/Application.h"

#include <utility>

void Application::SetFocus(bool hasFocus) {
    if (std::exchange(hasFocus_, hasFocus) != hasFocus)
        focusChanged.Raise(hasFocus);
}

void Application::SetPaused(bool isPaused) {
    if (std::exchange(isPaused_, isPaused) != isPaused)
        pauseChanged.Raise(isPaused);
}

void Application::Quit() {
    if (!std::exchange(isQuitting_, true))
        quitting.Raise();
}
