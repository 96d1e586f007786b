#pragma once

#include "engine/render/text/Font.h"

#include <optional>

using FontAsset = std::optional<FontFace>; // none: the face that has the text's letters

// The letters for texts in each language.
struct LocalizationFontSettings {
    FontAsset traditionalChineseFontAsset = FontFace::Chinese;
    FontAsset simplifiedChineseFontAsset = FontFace::Chinese;
    FontAsset englishFontAsset;
    FontAsset fallbackFontAsset;
};
