#include "engine/ui/Label.h"

#include "engine/render/Drawing.h"
#include "engine/ui/UIRectangle.h"

#include <algorithm>
#include <cmath>

void Label::SetText(std::string text) {
    following_.End();
    ShowText(text);
}

void Label::Follow(const TextSource& source) {
    following_ = Lifetime();
    source.Bind(following_, [this](const std::string& text) { ShowText(text); });
}

void Label::ShowText(const std::string& text) {
    if (text == text_)
        return;
    text_ = text;
    fittedRoom_ = {-1, -1};
    measurements_.clear();
}

TextStyle Label::StyleForWidth(float width) const {
    TextStyle wrapped = style;
    if (isWrapped)
        wrapped.maximumWidth = std::min(wrapped.maximumWidth, width);
    return wrapped;
}

const TextBlock& Label::block() {
    const glm::vec2 room = rectangle().size();
    if (room == fittedRoom_ && style == fittedStyle_)
        return block_;
    fittedRoom_ = room;
    fittedStyle_ = style;

    TextStyle shown = StyleForWidth(room.x);
    block_.Set(text_, shown);
    for (int tries = 0; shrinksToFit && tries < 8; ++tries) {
        const glm::vec2 excess = block_.size() / glm::max(room, 1.0f);
        if (excess.x <= 1.001f && excess.y <= 1.001f)
            break;
        // Smaller letters also need fewer lines, so the height may go down in smaller steps.
        shown.size /= std::max(excess.x, std::sqrt(excess.y));
        block_.Set(text_, shown);
    }
    return block_;
}

glm::vec2 Label::lowerLeft() {
    const glm::vec2 free = rectangle().size() - block().size();
    const float across = float(style.alignment) / 2;       // 0 left, 1 right
    const float upward = 1 - float(verticalAlignment) / 2; // 0 bottom, 1 top
    return rectangle().localArea().min + free * glm::vec2(across, upward);
}

void Label::Draw(Drawing& drawing, const glm::mat4& transform) {
    if (text_.empty())
        return;
    const TextPaint paint {.color = shownColor(), .outline = outline, .outlineColor = outlineColor};
    drawing.DrawText(transform, lowerLeft(), block(), paint);
}

glm::vec2 Label::PreferredSize(float availableWidth) {
    const TextStyle wanted = StyleForWidth(availableWidth);
    auto known = std::find_if(measurements_.begin(), measurements_.end(),
        [&](const Measurement& measurement) { return measurement.style == wanted; });
    if (known == measurements_.end()) {
        if (measurements_.size() > 8) // the style or the width is on the move
            measurements_.clear();
        TextBlock block;
        block.Set(text_, wanted);
        known = measurements_.insert(measurements_.end(), {wanted, glm::ceil(block.size())});
    }
    return shrinksToFit ? glm::vec2(std::min(known->size.x, availableWidth), known->size.y) : known->size;
}

std::string Label::LinkAt(const glm::vec2& screenPoint) {
    const auto point = rectangle().ScreenPointToLocal(screenPoint);
    return point ? block().LinkAt(*point - lowerLeft()) : "";
}
