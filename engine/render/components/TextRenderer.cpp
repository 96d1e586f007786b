#include "engine/render/components/TextRenderer.h"

#include "engine/render/Drawing.h"

glm::vec2 TextRenderer::MeasuredSize() {
    block_.Set(text, style);
    return block_.size();
}

void TextRenderer::Draw(Drawing& drawing) {
    const glm::vec2 size = MeasuredSize();
    const float left = style.alignment == HorizontalAlignment::Left ? 0
        : style.alignment == HorizontalAlignment::Center            ? -size.x / 2
                                                                    : -size.x;
    drawing.DrawText(transform().worldMatrix(), {left, -size.y / 2}, block_, paint);
}
