#include "engine/render/text/TextLayout.h"

#include "engine/render/text/Characters.h"

// Capitals and Chinese glyphs stand in the middle of their line; this much of them is below it.
static constexpr float halfCapitalHeight = 0.365f;

TextLayout::TextLayout(TextBlock& block)
    : block_(block),
      style_(block.style()),
      marked_(style_.marks == TextMarks::Read ? ReadMarks(block.text()) : MarkedText {block.text(), {}}),
      face_(style_.face.value_or(FaceFor(marked_.text))) {}

void TextLayout::Run() {
    for (std::size_t begin = 0; begin <= marked_.text.size();) {
        const std::size_t end = std::min(marked_.text.find('\n', begin), marked_.text.size());
        AddParagraph(begin, end);
        begin = end + 1;
    }
    if (lines_.size() > std::size_t(style_.maximumLines)) {
        lines_.resize(std::size_t(style_.maximumLines));
        ShortenLastLine();
    }

    float width = 0;
    for (const Line& line : lines_)
        width = std::max(width, line.width);
    const float lineHeight = style_.size * style_.lineHeight;
    block_.size_ = {width, lineHeight * float(lines_.size())};
    block_.lineCount_ = int(lines_.size());
    for (std::size_t i = 0; i < lines_.size(); ++i) {
        const float free = width - lines_[i].width;
        const float left = style_.alignment == HorizontalAlignment::Left ? 0
            : style_.alignment == HorizontalAlignment::Center            ? free / 2
                                                                         : free;
        PlaceLine(lines_[i], {left, block_.size_.y - lineHeight * float(i + 1)});
    }
}

// ---- Glyphs and lines -------------------------------------------------------------------------------

void TextLayout::AddParagraph(std::size_t begin, std::size_t end) {
    const std::size_t firstGlyph = glyphs_.size();
    FontFile& font = FontFile::For(face_, style_.weight);
    if (face_ == FontFace::Latin) {
        Shape(begin, end, font);
    } else { // digits keep the Latin face
        FontFile& digits = FontFile::For(FontFace::Latin, style_.weight);
        while (begin < end) {
            const bool isNumber = IsDigit(char32_t(marked_.text[begin]));
            std::size_t endOfRun = begin;
            while (endOfRun < end && IsDigit(char32_t(marked_.text[endOfRun])) == isNumber)
                ++endOfRun;
            Shape(begin, endOfRun, isNumber ? digits : font);
            begin = endOfRun;
        }
    }
    BreakIntoLines(firstGlyph, end);
}

void TextLayout::Shape(std::size_t begin, std::size_t end, FontFile& font) {
    const std::string_view text = std::string_view(marked_.text).substr(begin, end - begin);
    for (const FontFile::Glyph& glyph : font.Shape(text)) {
        std::size_t byte = glyph.byte;
        const char32_t character = NextCharacter(text, byte);
        glyphs_.push_back({&GlyphAtlas::Current().Find(font, glyph.index), begin + glyph.byte, character,
            (glyph.advance + style_.letterSpacing) * style_.size, glyph.offset * style_.size});
    }
}

void TextLayout::BreakIntoLines(std::size_t firstGlyph, std::size_t endByte) {
    std::size_t begin = firstGlyph;
    do {
        const std::size_t end = EndOfLine(begin);
        const bool endsParagraph = end == glyphs_.size();
        AddLine(begin, end, endsParagraph ? endByte : glyphs_[end].byte, endsParagraph);
        begin = end;
    } while (begin < glyphs_.size());
}

std::size_t TextLayout::EndOfLine(std::size_t begin) const {
    constexpr float tolerance = 1.0001f; // so that a text fits into the width that was measured for it
    float width = 0;
    std::size_t lastBreak = begin;
    for (std::size_t i = begin; i < glyphs_.size(); ++i) {
        if (i > begin && MayBreakBetween(glyphs_[i - 1].character, glyphs_[i].character))
            lastBreak = i;
        width += glyphs_[i].advance;
        if (width > style_.maximumWidth * tolerance && glyphs_[i].character != ' ' && i > begin)
            return lastBreak > begin ? lastBreak : i; // a word that is too long is cut
    }
    return glyphs_.size();
}

float TextLayout::WidthOf(std::size_t begin, std::size_t end) const {
    float width = 0;
    for (std::size_t i = begin; i < end; ++i)
        width += glyphs_[i].advance;
    return width;
}

void TextLayout::AddLine(std::size_t begin, std::size_t end, std::size_t endByte, bool endsParagraph) {
    std::size_t endOfWords = end;
    if (!endsParagraph)
        while (endOfWords > begin && glyphs_[endOfWords - 1].character == ' ')
            --endOfWords;
    lines_.push_back({begin, end, endByte, endsParagraph, WidthOf(begin, endOfWords)});
}

void TextLayout::ShortenLastLine() {
    if (lines_.empty())
        return;
    Line& line = lines_.back();
    // The glyphs behind this line are not shown any more, so the ellipsis can take their place.
    glyphs_.resize(line.end);
    FontFile& font = FontFile::For(face_, style_.weight);
    const FontFile::Glyph ellipsis = font.Shape("…").front();
    const float ellipsisWidth = ellipsis.advance * style_.size;
    while (line.end > line.begin
        && (glyphs_[line.end - 1].character == ' '
            || WidthOf(line.begin, line.end) + ellipsisWidth > style_.maximumWidth))
        --line.end;
    glyphs_.resize(line.end);
    glyphs_.push_back(
        {&GlyphAtlas::Current().Find(font, ellipsis.index), line.endByte, U'…', ellipsisWidth, {}});
    line.end = glyphs_.size();
    line.width = WidthOf(line.begin, line.end);
}

// ---- Places ------------------------------------------------------------------------------------------

void TextLayout::PlaceLine(const Line& line, glm::vec2 lowerLeft) {
    const float lineHeight = style_.size * style_.lineHeight;
    const float baseline = lowerLeft.y + lineHeight / 2 - halfCapitalHeight * style_.size;
    float x = lowerLeft.x;
    for (std::size_t i = line.begin; i < line.end; ++i) {
        const Glyph& glyph = glyphs_[i];
        block_.gaps_.push_back({glyph.byte, {x, lowerLeft.y}});
        if (glyph.image->size.x > 0) {
            block_.glyphs_.push_back({glyph.image, glm::vec2(x, baseline) + glyph.offset});
            ApplyMarks(block_.glyphs_.back(), glyph.byte);
        }
        x += glyph.advance;
    }
    if (line.endsParagraph)
        block_.gaps_.push_back({line.endByte, {x, lowerLeft.y}});
    PlaceLinks(line, lowerLeft);
}

void TextLayout::PlaceLinks(const Line& line, glm::vec2 lowerLeft) {
    for (const MarkedText::Part& part : marked_.parts) {
        if (part.link.empty())
            continue;
        float x = lowerLeft.x, begin = x, end = x;
        for (std::size_t i = line.begin; i < line.end; ++i) {
            if (glyphs_[i].byte < part.begin)
                begin = x + glyphs_[i].advance;
            x += glyphs_[i].advance;
            if (glyphs_[i].byte < part.end)
                end = x;
        }
        if (end > begin)
            block_.links_.push_back(
                {part.link, {{begin, lowerLeft.y}, {end, lowerLeft.y + style_.size * style_.lineHeight}}});
    }
}

void TextLayout::ApplyMarks(TextBlock::Glyph& glyph, std::size_t byte) const {
    for (const MarkedText::Part& part : marked_.parts) // inner ones come first
        if (byte >= part.begin && byte < part.end) {
            glyph.bounces |= part.bounces;
            if (!glyph.color)
                glyph.color = part.color;
        }
}
