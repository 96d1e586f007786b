#include "engine/ui/Label.h"

#include "engine/render/Drawing.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRectangle.h"

#include <cmath>

void Label::SetText(std::string text) {
    following_.End();
    text_ = std::move(text);
}

void Label::Follow(const TextSource& source) {
    following_ = Lifetime();
    source.Bind(following_, [this](const std::string& text) { text_ = text; });
}

TextStyle Label::StyleForWidth(float width) const {
    TextStyle wrapped = style;
    if (isWrapped)
        wrapped.maximumWidth = std::min(wrapped.maximumWidth, width);
    return wrapped;
}

const TextBlock& Label::block() {
    const glm::vec2 room = rectangle().size();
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

void Label::Draw(Drawing& drawing, const glm::mat4& place) {
    if (text_.empty())
        return;
    const TextPaint paint {.color = shownColor(), .outline = outline, .outlineColor = outlineColor};
    drawing.DrawText(place, lowerLeft(), block(), paint);
}

glm::vec2 Label::PreferredSize(float availableWidth) {
    measured_.Set(text_, StyleForWidth(availableWidth));
    const glm::vec2 size = glm::ceil(measured_.size());
    return shrinksToFit ? glm::vec2(std::min(size.x, availableWidth), size.y) : size;
}

std::string Label::LinkAt(const glm::vec2& screenPoint) {
    const auto point = rectangle().ScreenPointToLocal(screenPoint);
    return point ? block().LinkAt(*point - lowerLeft()) : "";
}
