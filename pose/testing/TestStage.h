#pragma once

#include "engine/camera/Cameras.h"
#include "engine/camera/VirtualCamera.h"
#include "engine/testing/TestWorld.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"
#include "pose/frames/CameraFrameProvider.h"
#include "pose/networks/MlProcessorUtils.h"

#include <gtest/gtest.h>

// One virtual player before the camera, whom the real networks watch.
inline void UseVirtualPlayer(TestWorld& world) {
    MlProcessorUtils::settings().networkThreads = 1; // two would wait for each other beside other tests
    world.services.Get<Cameras>().Replace({std::make_shared<VirtualCamera>(glm::ivec2(512, 288))});
}

// Every frame has a picture, and every picture its pose, however busy the machine is.
class TestStage : public testing::Test {
protected:
    TestStage() {
        UseVirtualPlayer(world);
        SceneObject& object = ActiveScene().Add("Detection");
        const Ref<CameraFrameProvider> provider = object.Add<CameraFrameProvider>();
        manager = object.Add<CvDetectionManager>(
            [&](CvDetectionManager& added) { added.cameraFrameProvider = provider; });
        manager->capturePoseDetection.Subscribe(*manager, [this](const PoseDetection&) { ++poseCount_; });
    }

    virtualplayer::VirtualPlayer& player() { return world.services.Get<VirtualPlayers>()[0]; }

    void Play(float seconds) {
        for (int i = 0; i < int(std::lround(seconds * 30)); ++i) {
            const int before = poseCount_;
            world.Step(1 / 30.0f);
            ASSERT_TRUE(world.StepUntil([&] { return poseCount_ > before; }));
        }
    }

    TestWorld world;
    Ref<CvDetectionManager> manager;

private:
    int poseCount_ = 0;
};
