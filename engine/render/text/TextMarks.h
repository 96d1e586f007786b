#pragma once

#include "engine/render/Color.h"

#include <optional>
#include <string>
#include <vector>

// A text without its marks, and what they said about its parts.
struct MarkedText {
    struct Part {
        std::size_t begin; // bytes of the text without marks
        std::size_t end;
        std::optional<Color> color;
        std::string link;
        bool bounces = false;
    };

    std::string text;
    std::vector<Part> parts;
};

// Understands <color=#RRGGBB>...</color>, <link=NAME>...</link>, NAME with or without quotes, and
// <bounce>...</bounce>. What is no such mark stays in the text.
MarkedText ReadMarks(const std::string& text);
