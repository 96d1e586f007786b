#pragma once // not used by the application yet

class UIRectangle;

enum class AnchorPresets {
    TopLeft,
    TopCenter,
    TopRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    BottomLeft,
    BottonCenter,
    BottomRight,
    VertStretchLeft,
    VertStretchRight,
    VertStretchCenter,
    HorStretchTop,
    HorStretchMiddle,
    HorStretchBottom,
    StretchAll,
};

namespace RectTransformExtensions {

// Moves an element to a part of its parent. Throws std::out_of_range for any other number. What is placed as
// it is made takes a Place instead.
void SetAnchor(UIRectangle& rectangle, AnchorPresets preset, float offsetX = 0, float offsetY = 0);

} // namespace RectTransformExtensions
