#pragma once

#include "engine/core/Rect.h"
#include "engine/render/Color.h"
#include "engine/render/text/Font.h"
#include "engine/render/text/GlyphAtlas.h"

#include <limits>
#include <optional>
#include <string>
#include <vector>

enum class HorizontalAlignment { Left, Center, Right };
enum class VerticalAlignment { Top, Middle, Bottom };
enum class TextMarks { Read, Shown }; // <link=...> and the like: shown as they stand in what a player types

// What decides where glyphs stand. Lengths are in the units of the place where the text is drawn.
struct TextStyle {
    float size = 44; // the height of the glyph box (em)
    FontWeight weight = FontWeight::Black;
    std::optional<FontFace> face; // otherwise what suits the text
    HorizontalAlignment alignment = HorizontalAlignment::Left;
    float lineHeight = 1.25f;                                    // as a share of the size
    float letterSpacing = 0;                                     // likewise
    float maximumWidth = std::numeric_limits<float>::infinity(); // longer lines are wrapped
    int maximumLines = std::numeric_limits<int>::max();          // the last one then ends with an ellipsis
    TextMarks marks = TextMarks::Read;

    bool operator==(const TextStyle&) const = default;
};

// A text whose glyphs have been put in their places. It is worked out anew only when text or style
// change. Marks in the text: <link=NAME>...</link>, <color=#RRGGBB>...</color>, <bounce>...</bounce>.
class TextBlock {
public:
    // Does nothing when both are as before.
    void Set(const std::string& text, const TextStyle& style);

    const std::string& text() const { return text_; }
    const TextStyle& style() const { return style_; }
    glm::vec2 size() const { return size_; } // of the widest line, and of all lines
    int lineCount() const { return lineCount_; }

    // Points count from the block's lower left corner, indices are bytes of the text without marks.
    std::string LinkAt(glm::vec2 point) const;  // the link's name, or nothing
    std::size_t IndexAt(glm::vec2 point) const; // of the nearest gap between two glyphs
    glm::vec2 PlaceOf(std::size_t index) const; // the lower end of that gap, for a text cursor

    struct Glyph {
        GlyphAtlas::Glyph* image;
        glm::vec2 pen;
        std::optional<Color> color = {};
        bool bounces = false;
    };
    const std::vector<Glyph>& glyphs() const { return glyphs_; }

    // How often any text was worked out so far.
    static int workCount();

private:
    friend class TextLayout;

    struct Gap {
        std::size_t byte;
        glm::vec2 position;
    };
    struct Link {
        std::string name;
        Rect bounds;
    };

    std::string text_;
    TextStyle style_;
    glm::vec2 size_ {0};
    int lineCount_ = 0;
    std::vector<Glyph> glyphs_;
    std::vector<Gap> gaps_;
    std::vector<Link> links_;
};

// How glyphs are painted; changes cost nothing.
struct TextPaint {
    Color color;
    float outline = 0; // width around the glyphs, up to 0.15 of their size
    Color outlineColor = black;
};
