#pragma once

#include <string_view>

enum class FontWeight { Bold, Black };

enum class FontFace { Latin, Chinese };

// A whole text stands in one face, never mixed letter by letter: Chinese as soon as it has one Chinese
// character. Only its digits and Latin letters at the edges keep the Latin face when a caller asks so.
FontFace FaceFor(std::string_view text);
