#pragma once

#include "engine/scene/Ref.h"
#include "engine/ui/Graphic.h"

#include <cstddef>

class Label;

// The blinking line and the marked letters in a text that is being typed. It fills the label.
class TextCursor : public Graphic {
public:
    TextCursor() { takesInput = false; }

    Ref<Label> label;
    std::size_t begin = 0; // of the marked letters, or where the line stands
    std::size_t end = 0;
    bool isShown = false;
    double shownSince = 0; // it blinks from here on

    void Draw(Drawing& drawing, const glm::mat4& transform) override;
};
