/*
 * Moves its object to the middle of the newest item in the major ball flow and switches it on with
 * each detection that has one. OnFrame switches it off again by age, and the two sides share only
 * lastValidItemFrameTime_.
 */
#include "pose/followers/InGameBallFlowFollower.h"

#include "engine/core/Time.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRectangle.h"
#include "pose/CvDetectionManager.h"
#include "pose/ball/BallFlowDetection.h"
#include "pose/ball/ObjectFlow.h"
#include "pose/common/OpenCVUtils.h"
#include "pose/followers/DetectorGameWorldUtils.h"

void InGameBallFlowFollower::OnStart() {
    cvDetectionManager->captureBallFlowDetection.Subscribe(
        *this, [this](const BallFlowDetection& detection) { CaptureBallDetection(detection); });
}

void InGameBallFlowFollower::CaptureBallDetection(const BallFlowDetection& ballFlowDetection) {
    const ObjectFlowItem* latest =
        ballFlowDetection.majorBallFlow ? ballFlowDetection.majorBallFlow->LatestItem() : nullptr;
    if (!latest)
        return;
    const glm::vec2 center = OpenCVUtils::ToVector2(OpenCVUtils::Center(latest->detection.rect));
    const glm::vec3 position = DetectorGameWorldUtils::VideoFrameSpaceToWorldSpace(
        *frameRectTransform, center, ballFlowDetection.frameSize);
    transform().SetPosition({position.x, position.y, 0});
    lastValidItemFrameTime_ = latest->frameTime;
    object().SetActive(true);
}

void InGameBallFlowFollower::OnFrame() {
    // The age runs from the item's own frameTime, not from its arrival, so both must be on the
    // real clock: an item of 10.0 hides the object after 10.5. The initial -1 keeps this idle
    // until a first item.
    if (lastValidItemFrameTime_ > 0 && lastValidItemFrameTime_ < Now().realSeconds() - kBallAliveDuration)
        object().SetActive(false);
}
