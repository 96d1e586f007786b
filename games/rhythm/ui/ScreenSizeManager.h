#pragma once

namespace Rhythm {

// The screen in the units of the menu's canvas, in which its pages move.
namespace ScreenSizeManager {

constexpr float referenceWidth = 812;
constexpr float referenceHeight = 375;
constexpr float screenMatchWidthHeightRatio = 0.55f;

float GetScaleFactor();
float GetFixedCanvasWidth();
float GetFixedCanvasHeight();

} // namespace ScreenSizeManager

} // namespace Rhythm
