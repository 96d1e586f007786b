#include "engine/render/text/GlyphAtlas.h"

#include "engine/render/gl/FullPicture.h"
#include "engine/render/Screen.h"

#include <epoxy/gl.h>

static constexpr int width = 2048;
static constexpr int firstHeight = 512;
static constexpr int greatestHeight = 4096; // some 800 Chinese letters

GlyphAtlas& GlyphAtlas::Current() {
    static GlyphAtlas& atlas = *new GlyphAtlas();
    return atlas;
}

GlyphAtlas::Letter& GlyphAtlas::Find(FontFile& font, unsigned glyph) {
    const auto found = letters_.find({&font, glyph});
    if (found != letters_.end())
        return found->second;
    Letter& letter =
        letters_.insert({{&font, glyph}, {.font = font, .glyph = glyph, .place = {}}}).first->second;
    const LetterDistances distances = font.Draw(glyph, margin);
    letter.place = distances.place;
    letter.size = {distances.width, distances.height};
    if (letter.size.x > 0)
        Place(letter, distances);
    return letter;
}

bool GlyphAtlas::Ensure(Letter& letter) {
    if (!letter.isInTexture)
        Place(letter, letter.font.Draw(letter.glyph, margin));
    return letter.isInTexture;
}

// Letters stand in rows, from the top to the bottom.
void GlyphAtlas::Place(Letter& letter, const LetterDistances& distances) {
    if (isFull_)
        return;
    if (pen_.x + letter.size.x > width) {
        pen_ = {0, pen_.y + rowHeight_};
        rowHeight_ = 0;
    }
    while (pen_.y + letter.size.y > height_) {
        if (height_ == greatestHeight) {
            isFull_ = true;
            return;
        }
        GrowTo(height_ == 0 ? firstHeight : height_ * 2);
    }

    glBindTexture(GL_TEXTURE_2D, texture_);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, pen_.x, pen_.y, letter.size.x, letter.size.y, GL_RED, GL_UNSIGNED_BYTE,
        distances.bytes.data());
    glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
    letter.topLeft = pen_;
    letter.isInTexture = true;
    pen_.x += letter.size.x;
    rowHeight_ = std::max(rowHeight_, letter.size.y);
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
    for (auto& [key, letter] : letters_)
        letter.isInTexture = false;
}
