/*
 * Puts shapes, sprites, texts and lines into a scene in pixels counted from the top left, with y
 * pointing down. The scale and position of the paper's object turn these into scene units, and
 * each adding method flips the sign of y.
 */
#include "app/showcase/Paper.h"

#include "engine/render/components/LineRenderer.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/render/components/TextRenderer.h"
#include "engine/ui/Look.h"

using Look::pixelsPerUnit;

// The origin lies 960 pixels left of the parent and 1080 above it.
Paper::Paper(SceneObject& parent)
    : Paper(parent.Add("Paper"), glm::vec2(-960, 1080) / pixelsPerUnit, 1 / pixelsPerUnit) {}

Paper::Paper(SceneObject& object, glm::vec2 position, float scale) : object_(object) {
    object.transform().SetLocalPosition({position, 0});
    object.transform().SetLocalScale({scale, scale, 1});
}

SceneObject& Paper::AddObject(const std::string& name, glm::vec2 position) const {
    SceneObject& object = object_.Add(name);
    object.transform().SetLocalPosition({position.x, -position.y, 0});
    return object;
}

// The new paper is a child of this one, so its scale multiplies with the scale here.
Paper Paper::AddGroup(const std::string& name, glm::vec2 position, float scale) const {
    return {object_.Add(name), {position.x, -position.y}, scale};
}

ShapeRenderer& Paper::AddShape(glm::vec2 position, glm::vec2 size, const ShapeLook& look) const {
    auto& shape = AddObject("Shape", position).Add<ShapeRenderer>();
    shape.size = size;
    shape.look = look;
    return shape;
}

SpriteRenderer& Paper::AddSprite(
    glm::vec2 position, float height, const std::string& picture, const Color& color) const {
    auto& sprite = AddObject(picture, position).Add<SpriteRenderer>();
    sprite.picture = Picture(picture);
    // Keeps the proportions: a picture of 200 by 100 at height 50 becomes 100 by 50.
    sprite.size = sprite.picture.size() / sprite.picture.size().y * height;
    sprite.color = color;
    return sprite;
}

TextRenderer& Paper::AddText(glm::vec2 position, float size, const std::string& text, const TextPaint& paint,
    HorizontalAlignment alignment) const {
    auto& renderer = AddObject(text, position).Add<TextRenderer>();
    renderer.text = text;
    renderer.style.size = size;
    renderer.style.alignment = alignment;
    renderer.paint = paint;
    return renderer;
}

LineRenderer& Paper::AddLine(const std::vector<glm::vec2>& points, float width, const Color& color) const {
    // The object stays at the origin, so the points themselves need their y flipped.
    auto& line = AddObject("Line", {0, 0}).Add<LineRenderer>();
    for (const glm::vec2 point : points)
        line.points.emplace_back(point.x, -point.y, 0);
    line.SetWidth(width);
    line.SetColor(color);
    return line;
}
