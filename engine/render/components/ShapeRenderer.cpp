#include "engine/render/components/ShapeRenderer.h"

#include "engine/render/Drawing.h"

void ShapeRenderer::Draw(Drawing& drawing) {
    drawing.DrawShape(transform().worldMatrix(), Rect::FromCenter(glm::vec2(0), size), look);
}
