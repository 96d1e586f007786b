#include "engine/ui/ShapeImage.h"

#include "engine/render/Drawing.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRectangle.h"

void ShapeImage::Draw(Drawing& drawing, const glm::mat4& place) {
    ShapeLook shown = look;
    shown.color = shownColor();
    Rect area = rectangle().localArea();
    if (look.kind == ShapeKind::Arc)
        shown.length *= fillAmount;
    else if (fillAmount < 1) // a bar keeps its round ends
        area.max.x = area.min.x + std::max(area.width() * fillAmount, std::min(area.width(), area.height()));
    if (fillAmount > 0)
        drawing.DrawShape(place, area, shown);
}
