#pragma once

#include "engine/testing/TestWorld.h"
#include "engine/ui/Elements.h"
#include "foundation/catalogue/ActivityBase.h"
#include "gameframework/ingame/setup/GameSetupBox.h"
#include "gameframework/ingame/setup/GameSetupViewModel.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"
#include "pose/testing/TestPoses.h"

#include <gmock/gmock.h>

// A set-up of one player or two whose poses the test makes up. The picture has 256 x 144 pixels; the boxes
// are where it is 96 high and 64 wide, and for two there is another one.
class SetupTest : public testing::Test {
protected:
    using SetupStage = GameSetupViewModel::SetupStage;

    static constexpr glm::vec2 frameSize {256, 144};
    static constexpr double fittingScale = 1.1; // pixels to the inch: a body 87 pixels high
    const cv::Point firstPlace {70, 50};
    const cv::Point secondPlace {186, 50};

    std::shared_ptr<GameSetupViewModel> MakeModel(int boxCount = 1) {
        auto model = std::make_shared<GameSetupViewModel>(config, game, detection);
        model->containerRect = container;
        for (int i = 0; i < boxCount; ++i)
            model->boxes.push_back(AddBox(i));
        model->setupStage.Subscribe(world.lifetime(), [this](SetupStage stage) { stages.push_back(stage); });
        return model;
    }

    GameSetupBox& AddBox(int index) {
        const float left = index == 0 ? 0.05f : 0.51f;
        const Place place {.anchorMin = {left, 0.03f}, .anchorMax = {left + 0.44f, 0.97f}};
        return AddGroup(container, {.place = place, .name = "Box"}).object().Add<GameSetupBox>([](auto& box) {
            box.needHeadDetection = box.needClearGround = true;
        });
    }

    // Nobody where there is no pose.
    void Detect(const std::vector<std::shared_ptr<Pose>>& poses) {
        PoseDetection seen {.frameSize = frameSize};
        for (const std::shared_ptr<Pose>& pose : poses)
            seen.playerPoseByPlayerIndex.push_back(
                pose ? std::optional(PlayerPose {.pose = pose}) : std::nullopt);
        detection.capturePoseDetection.Raise(seen);
    }

    std::vector<SetupStage> TakeStages() { return std::exchange(stages, {}); }

    TestWorld world;
    GameSetupViewModel::Config config;
    std::shared_ptr<ActivityBase> game = std::make_shared<ActivityBase>();
    std::vector<SetupStage> stages;
    SceneObject& sleeping =
        ActiveScene().Add("Detection", [](SceneObject& object) { object.SetActive(false); });
    CvDetectionManager& detection = sleeping.Add<CvDetectionManager>();
    Canvas& screen = AddScreen(ActiveScene(), {.referenceResolution = {1280, 720}});
    UIRectangle& container = AddGroup(screen, {.name = "Container"});
};
