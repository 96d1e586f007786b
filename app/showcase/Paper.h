#pragma once

#include "engine/render/ShapeLook.h"
#include "engine/render/text/TextBlock.h"
#include "engine/scene/SceneObject.h"

class LineRenderer;
class ShapeRenderer;
class SpriteRenderer;
class TextRenderer;

// Drawing components placed as on a drawing of 1920 x 1080: in pixels, y down, places are middles.
class Paper {
public:
    explicit Paper(SceneObject& parent);

    // A part of the drawing that moves and grows as one; (0, 0) is its middle.
    Paper AddGroup(const std::string& name, glm::vec2 position, float scale = 1) const;

    ShapeRenderer& AddShape(glm::vec2 position, glm::vec2 size, const ShapeLook& look) const;
    SpriteRenderer& AddSprite(
        glm::vec2 position, float height, const std::string& picture, const Color& color = white) const;
    TextRenderer& AddText(glm::vec2 position, float size, const std::string& text, const TextPaint& paint,
        HorizontalAlignment alignment = HorizontalAlignment::Center) const;
    LineRenderer& AddLine(const std::vector<glm::vec2>& points, float width, const Color& color) const;

    SceneObject& object() const { return object_; }

private:
    Paper(SceneObject& object, glm::vec2 position, float scale);
    SceneObject& AddObject(const std::string& name, glm::vec2 position) const;

    SceneObject& object_;
};
