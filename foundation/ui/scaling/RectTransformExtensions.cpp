/*
 * Looks up the anchors for a preset by its number and then sets the offset from them; the
 * element's size is not set here.
 */
#include "foundation/ui/scaling/RectTransformExtensions.h"

#include "engine/ui/UIRectangle.h"

void RectTransformExtensions::SetAnchor(
    UIRectangle& rectangle, AnchorPresets preset, float offsetX, float offsetY) {
    struct Anchors {
        glm::vec2 min;
        glm::vec2 max;
    };
    // The rows must stay in the order of AnchorPresets: BottomRight is number 8 and finds {1, 0}
    // there.
    static constexpr std::array<Anchors, 16> byPreset {{
        {{0, 1}, {0, 1}},
        {{0.5f, 1}, {0.5f, 1}},
        {{1, 1}, {1, 1}},
        {{0, 0.5f}, {0, 0.5f}},
        {{0.5f, 0.5f}, {0.5f, 0.5f}},
        {{1, 0.5f}, {1, 0.5f}},
        {{0, 0}, {0, 0}},
        {{0.5f, 0}, {0.5f, 0}},
        {{1, 0}, {1, 0}},
        {{0, 0}, {0, 1}},
        {{1, 0}, {1, 1}},
        {{0.5f, 0}, {0.5f, 1}},
        {{0, 1}, {1, 1}},
        {{0, 0.5f}, {1, 0.5f}},
        {{0, 0}, {1, 0}},
        {{0, 0}, {1, 1}},
    }};
    // at() checks the range, so a bad number throws before the element is changed.
    const Anchors& anchors = byPreset.at(std::size_t(preset));
    rectangle.SetAnchors(anchors.min, anchors.max);
    rectangle.SetAnchoredPosition({offsetX, offsetY});
}
