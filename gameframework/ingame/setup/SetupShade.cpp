/*
 * Draws the shade in vertical strips, one for each box that is shown, or as one plain shape if
 * there is none.
 */
#include "gameframework/ingame/setup/SetupShade.h"

#include "engine/render/Drawing.h"
#include "engine/ui/UIRectangle.h"

#include <algorithm>

// Each box is an empty shape with an outline so wide that it covers everything around. Halfway to the next
// box it is cut off.
void SetupShade::Draw(Drawing& drawing, const glm::mat4& worldTransform) {
    const Rect area = rectangle().localArea();
    std::vector<Rect> holes;
    for (const Ref<UIRectangle>& box : boxes) {
        if (!box || !box->object().IsActiveInScene())
            continue;
        const auto corners = box->worldCorners();
        // Two opposite corners, brought from world space into this element's, are enough for the
        // hole.
        holes.push_back({transform().ToLocal(corners[0]), transform().ToLocal(corners[2])});
    }
    if (holes.empty())
        return drawing.DrawShape(worldTransform, area, {.color = shownColor()});

    // The strips below need neighbours in order from left to right.
    std::ranges::sort(holes, {}, [](const Rect& hole) { return hole.min.x; });
    const ShapeLook look {.color = transparent,
        .cornerRadius = cornerRadius,
        .outline = area.width() + area.height(),
        .outlineColor = shownColor()};
    float left = area.min.x;
    for (std::size_t i = 0; i < holes.size(); ++i) {
        const bool isLast = i + 1 == holes.size();
        // Holes that end at -100 and start at 200 are parted at 50, so neither outline darkens the
        // other hole.
        const float right = isLast ? area.max.x : (holes[i].max.x + holes[i + 1].min.x) / 2;
        const Drawing::Clip clip(drawing, worldTransform, {{left, area.min.y}, {right, area.max.y}});
        drawing.DrawShape(worldTransform, holes[i], look);
        left = right;
    }
}
