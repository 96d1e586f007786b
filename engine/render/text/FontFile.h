#pragma once

#include "engine/core/Rect.h"
#include "engine/render/text/Font.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

struct FT_FaceRec_;
struct hb_font_t;

// A glyph as a signed distance field; see GlyphAtlas.
struct GlyphDistances {
    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> bytes;
    Rect bounds; // all of it, as shares of the font size, counted from the pen
};

// One face of a font, read from its file. Chooses the glyphs for a text and draws them.
class FontFile {
public:
    // Chinese has one weight only.
    static FontFile& For(FontFace face, FontWeight weight);

    bool HasGlyph(char32_t character) const;

    // Lengths are shares of the font size.
    struct Glyph {
        unsigned index = 0;
        std::size_t byte = 0; // of the text, where its character begins
        float advance = 0;    // to the next glyph
        glm::vec2 offset {0};
    };
    std::vector<Glyph> Shape(std::string_view text);

    // Distances up to `margin` texels, which also is the free space around the glyph.
    GlyphDistances Draw(unsigned index, int margin) const;

    float texelsPerSize() const { return texelsPerSize_; }

private:
    FontFile(const char* fileName, int faceIndex, float texelsPerSize);

    FT_FaceRec_* face_ = nullptr;
    hb_font_t* shaping_ = nullptr;
    float texelsPerSize_;
};
