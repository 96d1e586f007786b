#include "engine/render/components/SpriteRenderer.h"

#include "engine/render/Drawing.h"
#include "engine/ui/Look.h"

glm::vec2 SpriteRenderer::shownSize() const {
    return size == glm::vec2(0) ? picture.size() / Look::pixelsPerUnit : size;
}

void SpriteRenderer::Draw(Drawing& drawing) {
    Rect area = Rect::FromCenter(glm::vec2(0), shownSize());
    if (isFlippedSideways)
        std::swap(area.min.x, area.max.x);
    if (isFlippedUpsideDown)
        std::swap(area.min.y, area.max.y);
    drawing.DrawPicture(transform().worldMatrix(), area, picture, color);
}
