#include "engine/input/Clipboard.h"

#include "engine/render/Screen.h"

#include <SDL_clipboard.h>

#include <memory>

// Without a window there is no clipboard.

std::string ClipboardText() {
    Screen::Current().EnsureOpen();
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), &SDL_free);
    return text ? text.get() : "";
}

void SetClipboardText(const std::string& text) {
    Screen::Current().EnsureOpen();
    SDL_SetClipboardText(text.c_str());
}
