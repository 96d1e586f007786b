#pragma once

#include "engine/render/text/FontFile.h"

#include <map>

// The letters that texts need, in one texture. A texel doesn't hold a letter's colour but how far away its
// edge is: 0.5 is the edge, more is inside. So one small drawing of a letter serves for every size, and for
// outlines.
class GlyphAtlas {
public:
    static GlyphAtlas& Current();

    // Free texels around each letter, and the farthest distance that a texel tells.
    static constexpr int margin = 16;

    struct Letter {
        FontFile& font;
        unsigned glyph;
        Rect place;          // with its margin: shares of the font size, counted from the pen
        glm::ivec2 size {0}; // in texels; 0 for spaces
        glm::ivec2 topLeft {0};
        bool isInTexture = false;
    };

    // The reference stays valid for ever.
    Letter& Find(FontFile& font, unsigned glyph);

    // False in the rare frame in which there is no room left.
    bool Ensure(Letter& letter);

    void MakeRoomIfFull(); // while nothing that was drawn still waits for the texture
    unsigned texture() const { return texture_; }

private:
    void Place(Letter& letter, const LetterDistances& distances);
    void GrowTo(int height);

    std::map<std::pair<FontFile*, unsigned>, Letter> letters_;
    bool isFull_ = false;

    unsigned texture_ = 0;
    int height_ = 0;
    glm::ivec2 pen_ {0};
    int rowHeight_ = 0;
};
