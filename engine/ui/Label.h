#pragma once

#include "engine/render/TextBlock.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/TextSource.h"

#include <string>

// A text in its rectangle, wrapped at the rectangle's width.
class Label final : public Graphic {
public:
    const std::string& text() const { return text_; }
    void SetText(std::string text); // ends what Follow began
    void Follow(const TextSource& source);

    TextStyle style {.alignment = HorizontalAlignment::Center};
    VerticalAlignment verticalAlignment = VerticalAlignment::Middle;
    bool isWrapped = true;
    bool shrinksToFit = false; // rather than stand out of its rectangle
    float outline = 0;
    Color outlineColor = black;

    // The name of the link under a point of the screen, or nothing: <link=https://...>words</link>.
    std::string LinkAt(const glm::vec2& screenPoint) const;

    void Draw(Drawing& drawing) override;
    glm::vec2 PreferredSize(float availableWidth) override;

private:
    std::string text_;
    Lifetime followed_;
    TextBlock block_;
    TextBlock measured_; // for layouts, which ask with other widths
};
