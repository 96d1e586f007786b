#pragma once

#include "engine/core/Rect.h"
#include "engine/render/Color.h"
#include "engine/scene/Component.h"

#include <glm/glm.hpp>

class Drawing;
class UIRectangle;

enum class FillFrom { Left, Below };

// Whatever an element shows. It fills the rectangle on the same object; later children cover earlier ones.
class Graphic : public Component {
public:
    Color color;
    bool takesInput = true; // else the pointer goes through

    float fillAmount = 1; // how much of a picture or a shape is shown, of an arc clockwise from its start
    FillFrom fillFrom = FillFrom::Left;

    // A second colour that is multiplied with the first. It fades in real time, whatever the time scale.
    void CrossFadeColor(const Color& tint, float seconds);

    UIRectangle& rectangle() const;

    // `place` maps local coordinates to where we are seen: the transform, and what a focus or a press adds.
    virtual void Draw(Drawing& drawing, const glm::mat4& transform) = 0;

    // What layouts give it if nothing else says a size.
    virtual glm::vec2 PreferredSize(float /*availableWidth*/) { return {0, 0}; }

protected:
    Color shownColor() const { return color * currentTint(); }
    Rect FilledPart(Rect area) const;

private:
    Color currentTint() const;

    Color fadeFrom_;
    Color fadeTo_;
    double fadeStart_ = 0;
    float fadeSeconds_ = 0;
};
