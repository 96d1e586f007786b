/*
 * Draws a shape in the element's area, cut down to its fill amount: an arc gets shorter, a round
 * bar narrower, and other shapes are clipped.
 */
#include "engine/ui/ShapeImage.h"

#include "engine/render/Drawing.h"
#include "engine/ui/UIRectangle.h"

void ShapeImage::Draw(Drawing& drawing, const glm::mat4& transform) {
    if (fillAmount <= 0)
        return;
    ShapeLook shown = look;
    shown.color = shownColor();
    if (shown.color.alpha == 0 && !shown.secondColor && shown.outline == 0 && !shown.shadow)
        return; // it is there for the pointer
    Rect area = rectangle().localArea();
    std::optional<Drawing::Clip> clip;
    const bool isBar = fillFrom == FillFrom::Left && look.cornerRadius >= area.height() / 2;
    if (look.kind == ShapeKind::Arc)
        shown.length *= fillAmount;
    else if (fillAmount < 1 && isBar) // which keeps its round ends
        area.max.x = std::max(FilledPart(area).max.x, area.min.x + area.height());
    else if (fillAmount < 1)
        clip.emplace(drawing, transform, FilledPart(area));
    drawing.DrawShape(transform, area, shown);
}
