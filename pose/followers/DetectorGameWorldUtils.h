#pragma once

#include <glm/glm.hpp>

class UIRectangle;

// From the pixels of the detectors' frames, whose rows grow downwards, to the world, in which the camera's
// picture fills a rectangle around its own place.
namespace DetectorGameWorldUtils {

glm::vec3 VideoFrameSpaceToWorldSpace(
    const UIRectangle& videoFrame, glm::vec2 posInDetector, glm::vec2 frameSizeInDetector);

// Depths are scaled like heights.
glm::vec3 VideoFrameSpaceToWorldSpace3d(
    const UIRectangle& videoFrame, glm::vec3 posInDetector, glm::vec2 frameSizeInDetector, float zOffset);

} // namespace DetectorGameWorldUtils
