#pragma once

#include "engine/render/text/FontFile.h"

#include <map>

// The glyphs that texts need, in one texture, as signed distance fields: a texel holds how far away the
// glyph's edge is (0.5 is the edge, more is inside). So one small drawing of a glyph serves for every size,
// and for outlines.
class GlyphAtlas {
public:
    static GlyphAtlas& Current();

    // Free texels around each glyph, and the farthest distance that a texel tells.
    static constexpr int margin = 16;

    struct Glyph {
        FontFile& font;
        unsigned index;
        Rect bounds;         // with its margin: shares of the font size, counted from the pen
        glm::ivec2 size {0}; // in texels; 0 for spaces
        glm::ivec2 topLeft {0};
        bool isInTexture = false;
    };

    // The reference stays valid for ever.
    Glyph& Find(FontFile& font, unsigned index);

    // False in the rare frame in which there is no room left.
    bool Ensure(Glyph& glyph);

    void MakeRoomIfFull();           // while nothing that was drawn still waits for the texture
    void Renew() { isFull_ = true; } // the same, since the texture may be lost
    unsigned texture() const { return texture_; }

private:
    void Place(Glyph& glyph, const GlyphDistances& distances);
    void GrowTo(int height);

    std::map<std::pair<FontFile*, unsigned>, Glyph> glyphs_;
    bool isFull_ = false;

    unsigned texture_ = 0;
    int height_ = 0;
    glm::ivec2 pen_ {0};
    int rowHeight_ = 0;
};
