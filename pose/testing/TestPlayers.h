#pragma once

#include "engine/testing/TestWorld.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"
#include "pose/testing/TestPoses.h"

#include <gtest/gtest.h>

// Detections as the test wants them, in frames of 256 x 144 pixels.
class TestPlayers : public testing::Test {
protected:
    // Some time later, the first player's pose is this, or isn't seen.
    void Show(const std::shared_ptr<Pose>& pose, float secondsLater = 0.1f) {
        world.Step(secondsLater);
        PoseDetection detection {.frameSize = {256, 144}};
        const double frameTime = world.time.realSeconds();
        detection.playerPoseByPlayerIndex = {
            pose ? std::optional(PlayerPose {pose, frameTime}) : std::nullopt};
        manager->capturePoseDetection.Raise(detection);
    }

    TestWorld world;
    Ref<CvDetectionManager> manager = ActiveScene().Add("Detection").Add<CvDetectionManager>();
};
