#pragma once

#include "engine/render/text/TextBlock.h"
#include "engine/text/TextSource.h"
#include "engine/ui/Graphic.h"

#include <string>
#include <vector>

// A text in its rectangle.
class Label : public Graphic {
public:
    const std::string& text() const { return text_; }
    void SetText(std::string text);        // ends what Follow began
    void Follow(const TextSource& source); // from now on the label shows what the source says

    TextStyle style {.alignment = HorizontalAlignment::Center, .lineHeight = 1.15f};
    VerticalAlignment verticalAlignment = VerticalAlignment::Middle;
    bool isWrapped = true;     // at the rectangle's width
    bool shrinksToFit = false; // rather than stand out of its rectangle
    float outline = 0;
    Color outlineColor = black;

    // The name of the link under a point of the screen, or nothing: <link=https://...>words</link>.
    std::string LinkAt(const glm::vec2& screenPoint);

    // Where the text stands, and its letters in it: for cursors.
    glm::vec2 lowerLeft();
    const TextBlock& block();

    void Draw(Drawing& drawing, const glm::mat4& transform) override;
    glm::vec2 PreferredSize(float availableWidth) override;

private:
    struct Measurement {
        TextStyle style;
        glm::vec2 size;
    };

    void ShowText(const std::string& text);
    TextStyle StyleForWidth(float width) const;

    std::string text_;
    Lifetime following_;

    // A text that stays the same is worked out once, for the screen and for every width that layouts ask for.
    TextBlock block_;
    TextStyle fittedStyle_;
    glm::vec2 fittedRoom_ {-1};
    std::vector<Measurement> measurements_;
};
