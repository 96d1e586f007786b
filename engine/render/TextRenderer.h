#pragma once

#include "engine/render/Renderer.h"
#include "engine/render/TextBlock.h"

// A text in the world. The object's place is the middle of its box; alignment says how it fills that.
class TextRenderer : public Renderer {
public:
    std::string text;
    TextStyle style {.size = 0.1f, .alignment = HorizontalAlignment::Center};
    TextPaint paint;

    glm::vec2 MeasuredSize(); // in local units

    void Draw(Drawing& drawing) override;

private:
    TextBlock block_;
};
