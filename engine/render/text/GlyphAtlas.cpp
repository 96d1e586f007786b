#include "engine/render/text/GlyphAtlas.h"

#include "engine/render/Screen.h"
#include "engine/render/gl/FullPicture.h"

#include <epoxy/gl.h>

static constexpr int width = 2048;
static constexpr int firstHeight = 512;
static constexpr int greatestHeight = 4096; // some 800 Chinese glyphs

GlyphAtlas& GlyphAtlas::Current() {
    static GlyphAtlas& atlas = *new GlyphAtlas();
    return atlas;
}

GlyphAtlas::Glyph& GlyphAtlas::Find(FontFile& font, unsigned index) {
    const auto found = glyphs_.find({&font, index});
    if (found != glyphs_.end())
        return found->second;
    Glyph& glyph =
        glyphs_.insert({{&font, index}, {.font = font, .index = index, .bounds = {}}}).first->second;
    const GlyphDistances distances = font.Draw(index, margin);
    glyph.bounds = distances.bounds;
    glyph.size = {distances.width, distances.height};
    if (glyph.size.x > 0)
        Place(glyph, distances);
    return glyph;
}

bool GlyphAtlas::Ensure(Glyph& glyph) {
    if (!glyph.isInTexture)
        Place(glyph, glyph.font.Draw(glyph.index, margin));
    return glyph.isInTexture;
}

// Glyphs stand in rows, from the top to the bottom.
void GlyphAtlas::Place(Glyph& glyph, const GlyphDistances& distances) {
    if (isFull_)
        return;
    if (pen_.x + glyph.size.x > width) {
        pen_ = {0, pen_.y + rowHeight_};
        rowHeight_ = 0;
    }
    while (pen_.y + glyph.size.y > height_) {
        if (height_ == greatestHeight) {
            isFull_ = true;
            return;
        }
        GrowTo(height_ == 0 ? firstHeight : height_ * 2);
    }

    glBindTexture(GL_TEXTURE_2D, texture_);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, pen_.x, pen_.y, glyph.size.x, glyph.size.y, GL_RED, GL_UNSIGNED_BYTE,
        distances.bytes.data());
    glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
    glyph.topLeft = pen_;
    glyph.isInTexture = true;
    pen_.x += glyph.size.x;
    rowHeight_ = std::max(rowHeight_, glyph.size.y);
}

void GlyphAtlas::GrowTo(int height) {
    Screen::Current().EnsureOpen();
    const unsigned previous = texture_;
    glGenTextures(1, &texture_);
    glBindTexture(GL_TEXTURE_2D, texture_);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, width, height, 0, GL_RED, GL_UNSIGNED_BYTE, nullptr);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    if (previous != 0) {
        FramebufferOn(previous);
        glCopyTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, 0, 0, width, height_);
        glDeleteTextures(1, &previous);
    }
    height_ = height;
}

void GlyphAtlas::MakeRoomIfFull() {
    if (!isFull_)
        return;
    isFull_ = false;
    pen_ = {0, 0};
    rowHeight_ = 0;
    for (auto& [key, glyph] : glyphs_)
        glyph.isInTexture = false;
}
