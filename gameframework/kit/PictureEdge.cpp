/*
 * Covers what surrounds the picture with a thick outline round a transparent rectangle.
 */
#include "gameframework/kit/PictureEdge.h"

#include "engine/render/components/ShapeRenderer.h"
#include "engine/ui/Look.h"

void HideBeyondPicture(SceneObject& game) {
    ShapeRenderer& edge = game.Add("PictureEdge").Add<ShapeRenderer>();
    edge.transform().SetLocalPosition({0, 1, 0});
    edge.order = 8; // over all but the panels
    // 16:9 at a height of 2: 2 * 16 / 9 = 32 / 9.
    edge.size = {32.0f / 9, 2};
    edge.look = {.color = transparent, .outline = 2, .outlineColor = Look::ink};
}
