#pragma once

#include <string_view>

enum class FontWeight { Bold, Black };

enum class FontFace { Latin, Chinese };

// A text stands in one face as a whole, never mixed glyph by glyph: the Chinese one if a single glyph
// needs it. Only digits always keep the Latin face.
FontFace FaceFor(std::string_view text);
