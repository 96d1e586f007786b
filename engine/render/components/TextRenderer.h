#pragma once

#include "engine/render/Renderer.h"
#include "engine/render/text/TextBlock.h"

// A text in the world, upon or beside its object: left alignment begins there, right alignment ends there.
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
