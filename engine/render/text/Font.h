#pragma once

#include <string_view>

enum class FontWeight { Bold, Black };

enum class FontFace { Latin, Chinese };

// A text stands in one face as a whole, never mixed letter by letter: the Chinese one if a single letter
// needs it. Only digits always keep the Latin face.
FontFace FaceFor(std::string_view text);
