#include "engine/ui/widgets/TextCursor.h"

#include "engine/core/World.h"
#include "engine/render/Drawing.h"
#include "engine/ui/Label.h"

#include <cmath>

static constexpr float lineWidth = 5;
static constexpr double blinkSeconds = 1.1;

void TextCursor::Draw(Drawing& drawing, const glm::mat4& transform) {
    if (!isShown || !label)
        return;
    const TextBlock& block = label->block();
    const glm::vec2 origin = label->lowerLeft();
    const float lineHeight = block.style().size * block.style().lineHeight;

    if (begin == end) {
        if (std::fmod(Now().realSeconds() - shownSince, blinkSeconds) < blinkSeconds / 2)
            drawing.DrawShape(transform,
                Rect::FromSize(origin + block.PlaceOf(begin), {lineWidth, lineHeight}),
                {.color = shownColor(), .cornerRadius = lineWidth / 2});
        return;
    }
    // From line to line: the gap after the last letter of a line is the one before the next line's first.
    const glm::vec2 first = block.PlaceOf(begin);
    const glm::vec2 last = block.PlaceOf(end);
    for (float y = first.y; y > last.y - lineHeight / 2; y -= lineHeight) {
        const float left = y == first.y ? first.x : 0;
        const float right = std::abs(y - last.y) < lineHeight / 2 ? last.x : block.size().x;
        drawing.DrawShape(transform, Rect::FromSize(origin + glm::vec2(left, y), {right - left, lineHeight}),
            {.color = shownColor().WithAlpha(shownColor().alpha * 0.25f)});
    }
}
