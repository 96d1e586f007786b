/*
 * Divides pixels by the size of the detector's frame, which gives a share of the picture, and
 * multiplies that by the size of the rectangle showing it.
 */
#include "gameframework/kit/body/CoordinateConverter.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRectangle.h"

static glm::vec2 ScaledSize(const UIRectangle& frame) {
    return frame.size() * glm::vec2(frame.transform().localScale());
}

namespace CoordinateConverter {

glm::vec2 RectSpaceToWorldSpace(const UIRectangle& frame, glm::vec2 posInDetector, glm::vec2 frameSize) {
    // In a frame of 640 x 480, the pixel (160, 120) is a quarter of the size left of the centre
    // and, once y is turned round, a quarter above it.
    const glm::vec2 fromCenter = (posInDetector / frameSize - 0.5f) * ScaledSize(frame);
    return glm::vec2(frame.transform().position()) + glm::vec2(fromCenter.x, -fromCenter.y);
}

float XScaleToWorldSpaceScale(const UIRectangle& frame, float width, glm::vec2 frameSize) {
    return ScaledSize(frame).x * width / frameSize.x;
}

float YScaleToWorldSpaceScale(const UIRectangle& frame, float height, glm::vec2 frameSize) {
    return ScaledSize(frame).y * height / frameSize.y;
}

float YPositionToWorldSpace(const UIRectangle& frame, float yPos, glm::vec2 frameSize) {
    return frame.size().y * yPos / frameSize.y;
}

} // namespace CoordinateConverter
