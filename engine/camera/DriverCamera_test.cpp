#include "engine/camera/DriverCamera.h"

#include "engine/render/Image.h"
#include "engine/testing/TestDriver.h"
#include "engine/testing/TestWorld.h"

#include <gmock/gmock.h>
#include <linux/videodev2.h>

using testing::ElementsAre;

static const CameraMode smallMode {V4L2_PIX_FMT_YUYV, {16, 9}, 30};

static std::vector<std::uint8_t> GrayPicture() {
    std::vector<std::uint8_t> bytes;
    for (int i = 0; i < 16 * 9; ++i)
        bytes.insert(bytes.end(), {126, 128}); // half as bright as white, without a color
    return bytes;
}

static std::shared_ptr<TestDriver> MakeDriver(CameraMode mode) {
    return std::make_shared<TestDriver>(std::vector {mode}, GrayPicture());
}

namespace {

struct DriverCameraTest : testing::Test {
    std::shared_ptr<CameraDevice> MakeCamera(CameraMode mode, std::vector<std::uint8_t> picture) {
        driver = std::make_shared<TestDriver>(std::vector {mode}, std::move(picture));
        std::shared_ptr<CameraDevice> camera = DriverCamera::List(driver).at(0);
        camera->pictureTaken.Subscribe(test, [this](const auto& picture) { latest = picture; });
        camera->state.Subscribe(test, [this](CameraState state) { states.push_back(state); });
        return camera;
    }

    TestWorld world;
    Lifetime test;
    std::shared_ptr<TestDriver> driver;
    std::shared_ptr<const CameraPicture> latest;
    std::vector<CameraState> states;
};

} // namespace

TEST_F(DriverCameraTest, HandsOnTheDriversOwnMemory) {
    const auto camera = MakeCamera(smallMode, GrayPicture());
    EXPECT_EQ(camera->name(), "Camera of a test");
    camera->Start();
    ASSERT_TRUE(world.StepUntil([&] { return latest != nullptr; }));
    EXPECT_EQ(latest->size(), glm::ivec2(16, 9));
    EXPECT_EQ(latest->ToImage().Pixel(7, 4), glm::u8vec4(128, 128, 128, 255));

    camera->Stop();
    world.Step(0);
    EXPECT_LT(driver->waitingBufferCount(), 4);
    latest = nullptr;
    EXPECT_TRUE(world.StepUntil([&] { return driver->waitingBufferCount() == 4; }));
    EXPECT_THAT(states,
        ElementsAre(CameraState::Stopped, CameraState::Starting, CameraState::Running, CameraState::Stopped));
}

TEST_F(DriverCameraTest, IsBackWhenItIsPluggedInAgainOrFree) {
    const auto camera = MakeCamera(smallMode, GrayPicture());
    driver->SetUsedByOthers(true);
    camera->Start();
    ASSERT_TRUE(world.StepUntil([&] { return camera->state.value() == CameraState::Busy; }));
    driver->SetUsedByOthers(false);
    ASSERT_TRUE(world.StepUntil([&] { return camera->IsRunning(); }));

    driver->Plug(-1);
    ASSERT_TRUE(world.StepUntil([&] { return camera->state.value() == CameraState::Missing; }));
    driver->Plug(3);
    latest = nullptr;
    ASSERT_TRUE(world.StepUntil([&] { return latest != nullptr; }));
    EXPECT_TRUE(camera->IsRunning());
}

TEST_F(DriverCameraTest, SaysThatTheUserMayNotOpenIt) {
    driver = std::make_shared<TestDriver>(std::vector {smallMode}, GrayPicture());
    driver->SetForbidden(true);
    const auto cameras = DriverCamera::List(driver);
    ASSERT_EQ(cameras.size(), 1u);
    cameras[0]->Start();
    EXPECT_TRUE(world.StepUntil([&] { return cameras[0]->state.value() == CameraState::Forbidden; }));
    driver->SetForbidden(false);
    EXPECT_TRUE(world.StepUntil([&] { return cameras[0]->IsRunning(); }));
}

TEST_F(DriverCameraTest, IsOnlyWhatTakesUsablePictures) {
    const auto square = MakeDriver({V4L2_PIX_FMT_YUYV, {16, 16}, 30}),
               infrared = MakeDriver({V4L2_PIX_FMT_GREY, {16, 9}, 30}), sensor = MakeDriver(smallMode),
               good = MakeDriver(smallMode);
    sensor->needsMoreSoftware = true;
    const auto cameras =
        DriverCamera::List(std::make_shared<TestDrivers>(std::vector {square, infrared, sensor, good}));
    ASSERT_EQ(cameras.size(), 1u);
    cameras[0]->Start();
    EXPECT_TRUE(world.StepUntil([&] { return cameras[0]->IsRunning(); }));
    EXPECT_EQ(good->startCount(), 1);
}

TEST_F(DriverCameraTest, IsNotTakenForAnotherOfTheSameName) {
    const std::vector drivers {MakeDriver(smallMode), MakeDriver(smallMode)};
    const auto cameras = DriverCamera::List(std::make_shared<TestDrivers>(drivers));
    ASSERT_EQ(cameras.size(), 2u);
    cameras[1]->Start();
    EXPECT_TRUE(world.StepUntil([&] { return cameras[1]->IsRunning(); }));
    EXPECT_EQ(drivers[0]->startCount(), 0);
    EXPECT_EQ(drivers[1]->startCount(), 1);
}

TEST_F(DriverCameraTest, TakesNoLongerForAPictureInTheEvening) {
    auto camera = MakeCamera(smallMode, GrayPicture());
    camera->Start();
    ASSERT_TRUE(world.StepUntil([&] { return camera->IsRunning(); }));
    EXPECT_EQ(driver->exposurePriority, 0);
    camera.reset(); // as at the program's end
    EXPECT_EQ(driver->exposurePriority, 1);
}

TEST_F(DriverCameraTest, LeavesADriverThatHangs) {
    const auto camera = MakeCamera(smallMode, GrayPicture());
    driver->SetHanging(true);
    camera->Start();
    ASSERT_TRUE(world.StepUntil([&] { return driver->startCount() == 1; }));
    world.Step(7);
    EXPECT_EQ(camera->state.value(), CameraState::Unsuitable);
    camera->Stop();
    camera->Start();
    driver->SetHanging(false);
    EXPECT_TRUE(world.StepUntil([&] { return camera->IsRunning(); }));
}

TEST_F(DriverCameraTest, UnpacksCompressedPictures) {
    Image red({32, 18});
    for (int i = 0; i < 32 * 18; ++i)
        red.SetPixel(i % 32, i / 32, {220, 30, 10, 255});
    const auto camera = MakeCamera({V4L2_PIX_FMT_MJPEG, {32, 18}, 30}, red.EncodeJpeg(95));
    camera->Start();
    ASSERT_TRUE(world.StepUntil([&] { return latest != nullptr; }));
    const glm::ivec4 color = latest->ToImage().Pixel(16, 9);
    EXPECT_LT(glm::distance(glm::vec4(color), glm::vec4(220, 30, 10, 255)), 6);
}

TEST(CameraMode, IsFluentWideAndNotLargerThanNeeded) {
    const CameraMode slow {V4L2_PIX_FMT_YUYV, {1280, 720}, 10}, packed {V4L2_PIX_FMT_MJPEG, {1280, 720}, 30},
        narrow {V4L2_PIX_FMT_YUYV, {640, 480}, 30}, large {V4L2_PIX_FMT_MJPEG, {1920, 1080}, 30},
        square {V4L2_PIX_FMT_YUYV, {720, 720}, 30}, upright {V4L2_PIX_FMT_YUYV, {720, 1280}, 30};
    const auto choose = [](std::vector<CameraMode> modes) {
        const CameraMode* mode = ChooseMode(modes);
        return mode ? mode->size.x * 100 + int(mode->pictureRate) : 0;
    };
    EXPECT_EQ(choose({slow, narrow, large, packed, square}), 128030);
    EXPECT_EQ(choose({slow, narrow, square}), 64030);
    EXPECT_EQ(choose({slow, upright}), 128010);
    EXPECT_EQ(choose({square, upright}), 0);
}
