/*
 * Maps a point by its share of the frame to the same share of the picture, measured from the
 * middle. Neither side of the frame may be 0, as both are divided by.
 */
#include "pose/followers/DetectorGameWorldUtils.h"

#include "engine/scene/Transform.h"
#include "engine/ui/UIRectangle.h"

namespace DetectorGameWorldUtils {

glm::vec3 VideoFrameSpaceToWorldSpace(
    const UIRectangle& videoFrame, glm::vec2 posInDetector, glm::vec2 frameSizeInDetector) {
    const glm::vec2 fromMiddle = (posInDetector / frameSizeInDetector - 0.5f) * videoFrame.size();
    // The frame's corner (0, 0) comes to lie half a width to the left of the middle and half a
    // height above it.
    return videoFrame.transform().position() + glm::vec3(fromMiddle.x, -fromMiddle.y, 0);
}

glm::vec3 VideoFrameSpaceToWorldSpace3d(
    const UIRectangle& videoFrame, glm::vec3 posInDetector, glm::vec2 frameSizeInDetector, float zOffset) {
    // A depth of 14.4 in a frame 144 high becomes 28.8 in a picture 288 high.
    const float depth = posInDetector.z / frameSizeInDetector.y * videoFrame.size().y;
    return VideoFrameSpaceToWorldSpace(videoFrame, posInDetector, frameSizeInDetector)
        + glm::vec3(0, 0, depth + zOffset);
}

} // namespace DetectorGameWorldUtils
