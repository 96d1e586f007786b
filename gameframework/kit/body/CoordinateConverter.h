#pragma once

#include <glm/glm.hpp>

class UIRectangle;

// From the pixels of the detectors' frames, whose rows grow downwards, to the world in which the camera's
// picture fills a rectangle.
namespace CoordinateConverter {

glm::vec2 RectSpaceToWorldSpace(const UIRectangle& frame, glm::vec2 posInDetector, glm::vec2 frameSize);

// Lengths
float XScaleToWorldSpaceScale(const UIRectangle& frame, float width, glm::vec2 frameSize);
float YScaleToWorldSpaceScale(const UIRectangle& frame, float height, glm::vec2 frameSize);
float YPositionToWorldSpace(const UIRectangle& frame, float yPos, glm::vec2 frameSize); // from the top

} // namespace CoordinateConverter
