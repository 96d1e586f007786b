/*
 * Runs the detection manager and the camera's frame provider in a test world, with made-up cameras
 * and drivers and a pose network that reads its results from maps. In the fixture's tests a
 * picture shown by the test camera goes through the provider to the manager, and the events that
 * come out are collected in frames and detections. A detection can take several steps to arrive,
 * so the tests wait for it with StepUntil. The later tests leave the manager out and look at frame
 * sizes and at the choice, permission and lifetime of cameras.
 */
#include "pose/CvDetectionManager.h"

#include "engine/camera/Cameras.h"
#include "engine/camera/DriverCamera.h"
#include "engine/device/Permissions.h"
#include "engine/render/Texture.h"
#include "engine/testing/TestCamera.h"
#include "engine/testing/TestDriver.h"
#include "engine/testing/TestVideos.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/UIImage.h"
#include "engine/ui/UIRectangle.h"
#include "engine/video/VideoPlayer.h"
#include "pose/body/PoseDetection.h"
#include "pose/common/ConfigurableBool.h"
#include "pose/fitness/FitnessMoveDetection.h"
#include "pose/frames/CameraFrameProvider.h"
#include "pose/frames/FrameInformation.h"
#include "pose/frames/VideoFrameProvider.h"
#include "pose/testing/TestPoseMaps.h"
#include "pose/testing/TestPoses.h"
#include "pose/tracking/HoldOnToPlayers.h"

#include <gmock/gmock.h>

// A camera, and a network that sees what the test has put into the maps.
class CvDetectionManagerTest : public testing::Test {
protected:
    CvDetectionManagerTest() {
        // The network and the cameras are replaced before any component exists, so the provider
        // finds the test camera when it starts.
        TestPoseNetwork::Install(maps);
        world.services.Get<Cameras>().Replace({camera});
        SceneObject& object = ActiveScene().Add("Detection");
        provider = object.Add<CameraFrameProvider>();
        // The fields are filled in by the callback, so they are set before the manager starts and
        // subscribes to its provider.
        manager = object.Add<CvDetectionManager>([&](CvDetectionManager& added) {
            added.cameraFrameProvider = provider;
            added.showDebugFrame = std::make_shared<ConfigurableBool>();
        });
        manager->captureCameraFrame.Subscribe(
            owner, [this](const FrameInformation& frame) { frames.push_back(frame); });
        manager->capturePoseDetection.Subscribe(
            owner, [this](const PoseDetection& detection) { detections.push_back(detection); });
        // Lets the components start. No picture has been shown yet, so frames stays empty.
        world.Step(0.1f);
    }

    void TakePicture() {
        camera->Show(Image({1280, 720}));
        world.Step(0.1f);
    }

    const PoseDetection& NextDetection() {
        // Old detections go first, so the wait below ends with one that arrived after this call.
        detections.clear();
        TakePicture();
        EXPECT_TRUE(world.StepUntil([&] { return !detections.empty(); }));
        // The reference points into the vector and is good only until detections changes; a test
        // that needs it longer takes a copy.
        return detections.back();
    }

    // Members go in reverse order of declaration, so maps outlives world, and owner goes before
    // the vectors that its listeners fill.
    TestPoseMaps maps; // a network may still be at work when the world ends
    TestWorld world;
    std::shared_ptr<TestCamera> camera = std::make_shared<TestCamera>();
    Ref<CameraFrameProvider> provider;
    Ref<CvDetectionManager> manager;
    std::vector<FrameInformation> frames;
    std::vector<PoseDetection> detections;
    Lifetime owner;
};

TEST_F(CvDetectionManagerTest, GivesEveryPictureOnceAndThePlayersInIt) {
    // The place is in pixels of the process frame, which is a fifth of the picture: 1280x720
    // becomes 256x144.
    maps.Add(*StandingPose({70, 40}, 1.5));
    const PoseDetection detection = NextDetection();
    ASSERT_EQ(frames.size(), 1u);
    EXPECT_EQ(frames[0].texture->size(), glm::ivec2(1280, 720));
    EXPECT_TRUE(frames[0].shouldMirror);
    EXPECT_EQ(detection.frameSize, glm::vec2(256, 144));
    EXPECT_NEAR(detection.GetPlayerPose(0)->pose->Chest().x, 70, 2);

    // The debug frame takes the picture's place.
    manager->showDebugFrame->value = true;
    manager->renderBasicDebugInfo = true;
    TakePicture();
    // Two and not three: the preview of this picture is held back while the debug frame is shown.
    ASSERT_EQ(frames.size(), 2u);
    EXPECT_EQ(frames[1].texture->size(), glm::ivec2(256, 144));
    EXPECT_FALSE(frames[1].shouldMirror);
}

TEST_F(CvDetectionManagerTest, SettingsCountFromTheNextPictureOn) {
    EXPECT_EQ(NextDetection().NumOfPlayers(), 1);
    // Empties the log, so the line found below must come from the change of numOfPlayers.
    world.TakeLines();
    manager->numOfPlayers = 2;
    EXPECT_EQ(NextDetection().NumOfPlayers(), 2);
    EXPECT_THAT(
        world.TakeLines(), testing::Contains("Create pose engine because numOfPlayers changes from 1 to 2"));

    manager->detectPose = false;
    detections.clear();
    TakePicture();
    // The condition counts its own calls and holds at the 51st, which gives a late detection some
    // fifty steps to show up.
    EXPECT_FALSE(world.StepUntil([frames = 0]() mutable { return ++frames > 50; }) && !detections.empty());

    manager->SetProviderType(CvDetectionManager::FrameProviderType::VideoUrl);
    EXPECT_THAT(world.TakeErrors(), testing::ElementsAre(testing::HasSubstr("should not be called after")));
}

TEST_F(CvDetectionManagerTest, AGameMayChangeSettingsWhileItHearsOfAMove) {
    manager->detectFitnessMove = true;
    manager->fitnessMoveType = FitnessMoveType::Squat;
    // Nothing else in this test sets 2 players, so the last check also proves that a move was
    // heard of. The detector works on its own copy of the settings, so the change waits for the
    // next frame.
    manager->captureFitnessMoveDetection.Subscribe(
        owner, [this](const FitnessMoveDetection&) { manager->numOfPlayers = 2; });
    // Rows count downwards: the chest sinks from 30 to 50, then comes back up and stays there.
    for (const int chestRow : {30, 50, 30, 30, 30, 30}) {
        // Without this the player of the last round would remain in the maps next to the new one.
        maps = {};
        maps.Add(*StandingPose({128, chestRow}, 1.4));
        NextDetection();
    }
    EXPECT_EQ(NextDetection().NumOfPlayers(), 2);
}

TEST_F(CvDetectionManagerTest, ABystanderTakesThePlaceOnlyUntilThePlayersAreHeldOnTo) {
    const auto playerX = [&] { return NextDetection().GetPlayerPose(0)->pose->Chest().x; };
    maps.Add(*StandingPose({100, 40}, 1.4));
    EXPECT_NEAR(playerX(), 100, 2);

    HoldOnToPlayers(*manager, true);
    // The middle of the 256 pixels is 128: this one is 17 away from it, the first 28. Both stay in
    // the maps, so it is the holding that decides who is player 0.
    maps.Add(*StandingPose({145, 40}, 1.4)); // nearer to the middle
    EXPECT_NEAR(playerX(), 100, 2);

    HoldOnToPlayers(*manager, false);
    EXPECT_NEAR(playerX(), 145, 2);
}

TEST_F(CvDetectionManagerTest, AVideoCanTakeTheCamerasPlace) {
    TestVideo::Write(world, world.dataFolder.path() / "video.mp4", 1);
    SceneObject& object = ActiveScene().Add("Video");
    const Ref<VideoFrameProvider> video = object.Add<VideoFrameProvider>();
    video->videoPlayer = object.Add<VideoPlayer>();
    video->videoPlayer->source = world.dataFolder.path() / "video.mp4";
    // A second manager besides the fixture's, whose camera shows no picture in this test, so what
    // lands in frames comes from the video.
    CvDetectionManager& watcher = object.Add<CvDetectionManager>();
    watcher.videoUrlFrameProvider = video;
    // Must come before the next step, in which the manager starts; afterwards the type is refused.
    watcher.SetProviderType(CvDetectionManager::FrameProviderType::VideoUrl);
    watcher.captureCameraFrame.Subscribe(
        owner, [this](const FrameInformation& frame) { frames.push_back(frame); });
    // Asked for before the world runs on, so the first detection is not missed.
    const auto detection = watcher.capturePoseDetection.Next();

    ASSERT_TRUE(world.StepUntil([&] { return !detection.IsRunning(); }));
    EXPECT_EQ(frames.back().texture->size(), TestVideo::size);
    EXPECT_FALSE(frames.back().shouldMirror);
    const cv::Mat& frame = *std::get<0>(detection.result()).frame;
    EXPECT_EQ(frame.size(), cv::Size(640, 360));
    // The row comes first: this is the pixel 10 down and 320 across, in the middle column, and its
    // first channel is red.
    EXPECT_GT(frame.at<cv::Vec4b>(10, 320)[0], 200); // the red edge is at the top
}

TEST_F(CvDetectionManagerTest, PicturesGoOnWithoutANetwork) {
    ReplaceNetworkMaker([](std::vector<std::uint8_t>, const NetworkOptions&) -> std::unique_ptr<Network> {
        throw std::runtime_error("This is no neural network");
    });
    const auto takePicturesUntil = [&](const std::function<bool()>& condition) {
        return world.StepUntil([&] {
            // A new picture for each round, as frames are what sets the detector to work.
            TakePicture();
            return condition();
        });
    };
    std::vector<std::string> errors;
    EXPECT_TRUE(takePicturesUntil([&] { // it is tried again each time
        for (std::string& error : world.TakeErrors())
            errors.push_back(std::move(error));
        // One error would not show that a failed try is followed by another.
        return errors.size() >= 2;
    }));
    EXPECT_THAT(errors, testing::Each(testing::EndsWith("w256xh144.tflite: This is no neural network")));

    WaitForWorkers(); // one may be making a network just now
    // The same manager must recover once a network can be made; it is not started again.
    TestPoseNetwork::Install(maps);
    EXPECT_TRUE(takePicturesUntil([&] { return !detections.empty(); }));
    world.TakeErrors(); // of the last try
}

TEST_F(CvDetectionManagerTest, TheCameraRunsAsLongAsTheProvider) {
    EXPECT_TRUE(camera->IsRunning());
    provider->SetEnabled(false);
    // Stopping is checked at once, whereas the start after SetEnabled(true) is given a step.
    EXPECT_EQ(camera->state.value(), CameraState::Stopped);
    provider->SetEnabled(true);
    world.Step(0.1f);
    EXPECT_TRUE(camera->IsRunning());
    TakePicture();
    EXPECT_EQ(frames.size(), 1u);
}

TEST_F(CvDetectionManagerTest, TheOutputImageKeepsThePicturesShape) {
    SceneObject& parent = ActiveScene().Add("Parent");
    UIRectangle::On(parent).SetSize({1000, 1000});
    UIImage& image = parent.Add("Image").Add<UIImage>();
    manager->outputImage = image;
    const auto sizeFor = [&](CvDetectionManager::OutputImageFitMode fitMode) {
        manager->outputImageFitMode = fitMode;
        // The size is set when a picture is displayed, so a new fit mode needs one to show.
        TakePicture();
        return glm::ivec2(image.rectangle().size());
    };
    EXPECT_EQ(sizeFor(CvDetectionManager::OutputImageFitMode::None), glm::ivec2(100, 100));
    EXPECT_EQ(sizeFor(CvDetectionManager::OutputImageFitMode::AspectFitToParent), glm::ivec2(1000, 562));
    // The exact sizes are 1777.8 here and 562.5 above; ivec2 cuts off the fractions.
    EXPECT_EQ(sizeFor(CvDetectionManager::OutputImageFitMode::AspectFillToParent), glm::ivec2(1777, 1000));
    // The test camera's picture is mirrored, which shows as a negative x scale.
    EXPECT_LT(image.transform().localScale().x, 0);
}

TEST(CameraFrameProvider, FramesForDetectorsAreSmall) {
    CameraFrameProvider provider;
    // The shorter side becomes 144 and the other follows: 1080 / 7.5 = 144 and 1920 / 7.5 = 256.
    // Upright pictures stay upright, and with high resolution the shorter side of the last example
    // is 360.
    EXPECT_EQ(provider.ComputeProcessFrameSize({1920, 1080}), cv::Size(256, 144));
    EXPECT_EQ(provider.ComputeProcessFrameSize({640, 480}), cv::Size(192, 144));
    EXPECT_EQ(provider.ComputeProcessFrameSize({720, 1280}), cv::Size(144, 256));
    EXPECT_EQ(provider.ComputeProcessFrameSize({480, 480}), cv::Size(144, 144));
    provider.useHighResProcessFrame = std::make_shared<ConfigurableBool>(ConfigurableBool {true});
    EXPECT_EQ(provider.ComputeProcessFrameSize({1280, 720}), cv::Size(640, 360));
}

TEST(CameraFrameProvider, StartsNoCameraWithoutPermission) {
    TestWorld world;
    const auto camera = std::make_shared<TestCamera>();
    world.services.Get<Cameras>().Replace({camera});
    // A reference into the service, so the assignments further down change the answer that
    // providers get.
    PermissionAnswer& answer = world.services.Get<Permissions>().answers[Permission::Camera];
    answer = PermissionAnswer::Denied;
    ActiveScene().Add("Refused").Add<CameraFrameProvider>();
    world.Step(0.1f);
    world.Step(0.1f);
    // One error after two steps, so the refusal is not logged again with each step.
    EXPECT_THAT(world.TakeErrors(), testing::ElementsAre("User did not grant camera permissions"));
    EXPECT_EQ(camera->state.value(), CameraState::Stopped);

    answer = PermissionAnswer::Granted;
    CameraFrameProvider& provider = ActiveScene().Add("Permitted").Add<CameraFrameProvider>();
    world.Step(0.1f);
    EXPECT_TRUE(camera->IsRunning());
    provider.SetEnabled(false);
    // The permission is taken back while the provider is off. Enabling it must ask anew, and the
    // refusal is logged without a step.
    answer = PermissionAnswer::Denied;
    provider.SetEnabled(true);
    EXPECT_THAT(world.TakeErrors(), testing::ElementsAre("No camera permission."));
    EXPECT_FALSE(camera->IsRunning());
}

// A camera whose view the test chooses and that faces away, so a list of these has no front-facing
// one.
class WideCamera : public TestCamera {
public:
    explicit WideCamera(glm::vec2 view) : view_(view) {}
    glm::vec2 fieldOfView() const override { return view_; }
    CameraFacing facing() const override { return CameraFacing::Away; }

private:
    glm::vec2 view_;
};

TEST(CameraFrameProvider, TakesTheFirstOfTheWidestCameras) {
    TestWorld world;
    const auto make = [](glm::vec2 view) { return std::make_shared<WideCamera>(view); };
    // The second and third have the same sides, only turned, so they tie if direction doesn't
    // matter; the second wins by coming first.
    const std::vector<std::shared_ptr<CameraDevice>> cameras {
        make({60, 40}), make({80, 50}), make({50, 80}), make({70, 30})};
    world.services.Get<Cameras>().Replace(cameras);
    ActiveScene().Add("Camera").Add<CameraFrameProvider>([](CameraFrameProvider& provider) {
        provider.cameraSelectionStrategy = CameraFrameProvider::CameraSelectionStrategy::UseWidest;
    });
    world.Step(0.1f);
    world.Step(0.1f);
    EXPECT_TRUE(cameras[1]->IsRunning());
    EXPECT_THAT(
        world.TakeLines(), testing::Contains("Front-facing cameras not found. Fallback to any cameras."));
}

static std::shared_ptr<TestDriver> MakeDriver() {
    const CameraMode mode {V4L2_PIX_FMT_YUYV, {16, 9}, 30};
    // YUYV takes 2 bytes a pixel, so one 16x9 picture is 288 bytes.
    return std::make_shared<TestDriver>(std::vector {mode}, std::vector<std::uint8_t>(16 * 9 * 2));
}

TEST(CameraFrameProvider, TriesTheNextCameraIfOneGivesNoPicture) {
    TestWorld world;
    const auto broken = MakeDriver(), good = MakeDriver();
    broken->SetBroken(true);
    // The broken one is listed first, so the provider meets it before the good one.
    world.services.Get<Cameras>().driverCalls = std::make_shared<TestDrivers>(std::vector {broken, good});
    int tries = 0; // a new one every second
    for (int scene = 1; scene <= 2; ++scene) {
        SceneObject& object = ActiveScene().Add("Scene");
        const Ref<CameraFrameProvider> provider = object.Add<CameraFrameProvider>();
        ASSERT_TRUE(world.StepUntil([&] { return provider->camera() && provider->camera()->IsRunning(); }));
        // The camera stops between the scenes, so each scene adds one start.
        EXPECT_EQ(good->startCount(), scene);
        object.Destroy();
        world.Step(0);
        world.Step(3); // for the camera to stop
        if (scene == 1)
            tries = broken->startCount();
    }
    // Without a start of the broken camera in the first scene, the next check would prove nothing.
    EXPECT_GT(tries, 0);
    EXPECT_EQ(broken->startCount(), tries) << "the second scene begins with the one that works";
}

TEST(CameraFrameProvider, WaitsForACameraInUseElsewhereIfNoOtherWorks) {
    TestWorld world;
    const auto busy = MakeDriver(), broken = MakeDriver();
    busy->SetUsedByOthers(true);
    broken->SetBroken(true);
    world.services.Get<Cameras>().driverCalls = std::make_shared<TestDrivers>(std::vector {busy, broken});
    const Ref<CameraFrameProvider> provider = ActiveScene().Add("Scene").Add<CameraFrameProvider>();
    // By then the broken camera has been tried and the provider is at the busy one, so no working
    // choice is left.
    ASSERT_TRUE(world.StepUntil(
        [&] { return broken->startCount() > 0 && provider->camera()->state.value() == CameraState::Busy; }));
    // No new provider is made: the same one must notice that the camera is free.
    busy->SetUsedByOthers(false);
    EXPECT_TRUE(world.StepUntil([&] { return provider->camera()->IsRunning(); }));
}

TEST(CameraFrameProvider, KeepsARealCameraOpenForTheNextScene) {
    TestWorld world;
    const auto driver = MakeDriver();
    const std::shared_ptr<CameraDevice> camera = DriverCamera::List(driver).at(0);
    world.services.Get<Cameras>().Replace({camera});

    for (int scene = 0; scene < 2; ++scene) {
        Ref<CameraFrameProvider> provider = ActiveScene().Add("Scene").Add<CameraFrameProvider>();
        bool hasPicture = false;
        // The provider owns the subscription, so it ends with the provider; hasPicture lives for
        // one round only.
        provider->captureProcessFrame.Subscribe(*provider, [&](const cv::Mat&) { hasPicture = true; });
        ASSERT_TRUE(world.StepUntil([&] { return hasPicture; }));
        provider->object().Destroy();
        // Short enough that the camera is still open when the next scene asks for it, which keeps
        // the start count at 1.
        world.Step(1);
    }
    EXPECT_EQ(driver->startCount(), 1);

    // With the step at the end of the loop this makes three seconds without a provider, after
    // which the camera must have stopped.
    world.Step(1);
    world.Step(1);
    EXPECT_EQ(camera->state.value(), CameraState::Stopped);
}
