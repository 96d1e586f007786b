/*
 * Draws a round target from its outermost disc inwards, so that later shapes lie within earlier
 * ones. All measures grow with scale.
 */
#include "games/drills/kit/DrillArt.h"

namespace DrillArt {

void AddTarget(ElementParent art, glm::vec2 center, float scale, int number, const Color& color) {
    TileArt::AddDisc(art, center, 123 * scale, Look::ink);
    TileArt::AddRing(art, center, 108 * scale, 18 * scale, white, 0.8f);
    TileArt::AddDisc(art, center, 88 * scale, color);
    TileArt::AddRing(art, center, (number > 0 ? 68 : 58) * scale, 11 * scale, white);
    if (number == 0) {
        TileArt::AddDisc(art, center, 26 * scale, Look::ink);
        return;
    }
    // The label's box is placed by its top left corner, half its size from the center.
    const glm::vec2 size(Look::targetSize * scale);
    AddLabel(art,
        {.text = std::to_string(number),
            .size = 100 * scale,
            .color = color == Look::sun ? Look::ink : white,
            .place = TopLeft(center - size / 2.0f, size)});
}

} // namespace DrillArt
