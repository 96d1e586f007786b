#pragma once

#include "engine/render/text/TextBlock.h"
#include "engine/render/text/TextMarks.h"

// Puts the glyphs of a block in their places: first all glyphs with their widths, then the lines they
// fall into, then where each line stands.
class TextLayout {
public:
    explicit TextLayout(TextBlock& block);
    void Run();

private:
    struct Glyph {
        GlyphAtlas::Glyph* image;
        std::size_t byte;
        char32_t character;
        float advance;
        glm::vec2 offset;
    };
    struct Line {
        std::size_t begin; // glyphs
        std::size_t end;
        std::size_t endByte;
        bool endsParagraph;
        float width = 0; // without the spaces at its end
    };

    void AddParagraph(std::size_t begin, std::size_t end);
    void Shape(std::size_t begin, std::size_t end, FontFile& font);
    void BreakIntoLines(std::size_t firstGlyph, std::size_t endByte);
    std::size_t EndOfLine(std::size_t begin) const;
    void AddLine(std::size_t begin, std::size_t end, std::size_t endByte, bool endsParagraph);
    float WidthOf(std::size_t begin, std::size_t end) const;
    void ShortenLastLine();

    void PlaceLine(const Line& line, glm::vec2 lowerLeft);
    void PlaceLinks(const Line& line, glm::vec2 lowerLeft);
    void ApplyMarks(TextBlock::Glyph& glyph, std::size_t byte) const;

    TextBlock& block_;
    const TextStyle& style_;
    const MarkedText marked_;
    const FontFace face_;
    std::vector<Glyph> glyphs_;
    std::vector<Line> lines_;
};
