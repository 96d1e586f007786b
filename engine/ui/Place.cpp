/*
 * Builds descriptions of where an element goes in its parent and hands them to a UIRectangle. The
 * named functions only fill in a Place; nothing moves until ApplyTo passes its values on. Corners,
 * edges and strips put the pivot on the same edge as the anchors, so that a size grows inward from
 * there.
 */
#include "engine/ui/Place.h"

#include "engine/ui/UIRectangle.h"

void Place::ApplyTo(UIRectangle& rectangle) const {
    // Each setter fits the rectangle again and keeps the anchored position, so their order does
    // not alter the result. Listeners to `sizeChanged` may hear of a size in between, though.
    rectangle.SetPivot(pivot);
    rectangle.SetAnchors(anchorMin, anchorMax);
    rectangle.SetSizeDelta(size);
    rectangle.SetAnchoredPosition(position);
}

// Offsets count inward: to the left and down from a right or upper edge.
static Place AtPoint(glm::vec2 point, glm::vec2 offset, glm::vec2 size) {
    // Only an upper or right edge turns the sign: TopRight({5, 5}) gets the position {-5, -5},
    // while a middle axis stays as given.
    const glm::vec2 inward(point.x == 1 ? -1 : 1, point.y == 1 ? -1 : 1);
    return {point, point, point, offset * inward, size};
}

Place TopLeft(glm::vec2 offset, glm::vec2 size) { return AtPoint({0, 1}, offset, size); }
Place TopCenter(glm::vec2 offset, glm::vec2 size) { return AtPoint({0.5f, 1}, offset, size); }
Place TopRight(glm::vec2 offset, glm::vec2 size) { return AtPoint({1, 1}, offset, size); }
Place MiddleLeft(glm::vec2 offset, glm::vec2 size) { return AtPoint({0, 0.5f}, offset, size); }
Place Center(glm::vec2 offset, glm::vec2 size) { return AtPoint({0.5f, 0.5f}, offset, size); }
Place MiddleRight(glm::vec2 offset, glm::vec2 size) { return AtPoint({1, 0.5f}, offset, size); }
Place BottomLeft(glm::vec2 offset, glm::vec2 size) { return AtPoint({0, 0}, offset, size); }
Place BottomCenter(glm::vec2 offset, glm::vec2 size) { return AtPoint({0.5f, 0}, offset, size); }
Place BottomRight(glm::vec2 offset, glm::vec2 size) { return AtPoint({1, 0}, offset, size); }

Place Stretched(float margin) { return Stretched(margin, margin, margin, margin); }

Place Stretched(float left, float top, float right, float bottom) {
    // The pivot is the middle, which unequal margins shift by half their difference: 10, 20, 30,
    // 40 give the position {-10, 10} and the size {-40, -60}.
    const glm::vec2 position((left - right) / 2, (bottom - top) / 2);
    return {{0, 0}, {1, 1}, {0.5f, 0.5f}, position, {-left - right, -top - bottom}};
}

Place TopStrip(float height, float offset, float sideMargin) {
    return {{0, 1}, {1, 1}, {0.5f, 1}, {0, -offset}, {-2 * sideMargin, height}};
}
Place BottomStrip(float height, float offset, float sideMargin) {
    return {{0, 0}, {1, 0}, {0.5f, 0}, {0, offset}, {-2 * sideMargin, height}};
}
Place LeftStrip(float width, float offset, float endMargin) {
    return {{0, 0}, {0, 1}, {0, 0.5f}, {offset, 0}, {width, -2 * endMargin}};
}
Place RightStrip(float width, float offset, float endMargin) {
    return {{1, 0}, {1, 1}, {1, 0.5f}, {-offset, 0}, {width, -2 * endMargin}};
}
