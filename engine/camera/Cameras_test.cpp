#include "engine/camera/Cameras.h"

#include "engine/camera/VideoFileCamera.h"
#include "engine/camera/VirtualCamera.h"
#include "engine/device/Permissions.h"
#include "engine/testing/TestCamera.h"
#include "engine/testing/TestWorld.h"
#include "engine/video/VideoPicture.h"
#include "engine/video/VideoWriter.h"

#include <fmt/format.h>
#include <gmock/gmock.h>
#include <sys/stat.h>

TEST(Cameras, AreGoneThroughInOrder) {
    TestWorld world;
    struct BackCamera : TestCamera {
        CameraFacing facing() const override { return CameraFacing::Away; }
    };
    const std::shared_ptr<CameraDevice> away = std::make_shared<BackCamera>(),
                                        first = std::make_shared<TestCamera>(),
                                        second = std::make_shared<TestCamera>();
    world.services.Get<Cameras>().Replace({away, first, second});

    CameraQuery facing(CameraQuery::Criterion::FacingPlayers);
    EXPECT_EQ(facing.count(), 2u);
    EXPECT_EQ(facing.current(), first);
    facing.Advance();
    EXPECT_EQ(facing.current(), second);
    facing.Advance();
    EXPECT_EQ(facing.current(), first);
    EXPECT_EQ(CameraQuery().current(), away);

    world.services.Get<Cameras>().Replace({});
    EXPECT_EQ(CameraQuery().current(), nullptr);
}

TEST(Cameras, RefuseWhatDoesNotExist) {
    TestWorld world;
    EXPECT_THROW(world.services.Get<Cameras>().Choose("77"), std::runtime_error);
    world.dataFolder.Write("broken.mp4", "no video");
    mkfifo((world.dataFolder / "pipe.mp4").c_str(), 0600);
    for (const char* name : {"missing.mp4", "broken.mp4", "pipe.mp4"})
        EXPECT_THAT([&] { world.services.Get<Cameras>().Choose(world.dataFolder / name); },
            testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr(name)));
}

TEST(Cameras, OfOthersDoNotForbidAStandIn) {
    TestWorld world;
    Permissions& permissions = world.services.Get<Permissions>();
    permissions.answers[Permission::Camera] = PermissionAnswer::Denied;
    EXPECT_THROW(world.services.Get<Cameras>().Choose("missing.mp4"), std::runtime_error);
    EXPECT_FALSE(permissions.IsGranted(Permission::Camera));
    world.services.Get<Cameras>().Choose("virtual");
    EXPECT_TRUE(permissions.IsGranted(Permission::Camera));
}

TEST(VirtualCamera, ShowsThePlayersThirtyTimesASecond) {
    TestWorld world;
    VirtualCamera camera({320, 180});
    std::vector<Image> pictures;
    camera.pictureTaken.Subscribe(
        world.lifetime(), [&](const auto& picture) { pictures.push_back(picture->ToImage()); });
    camera.Start();
    virtualplayer::VirtualPlayer& player = world.services.Get<VirtualPlayers>()[0];
    player.Jump();
    for (int frame = 0; frame < 30; ++frame)
        world.Step(1 / 60.0f);
    EXPECT_EQ(pictures.size(), 15u);
    const glm::ivec2 nose(player.KeyPoints()[0] * glm::vec2(320, 180));
    EXPECT_NE(pictures.front().Pixel(nose.x, nose.y), pictures.back().Pixel(nose.x, nose.y));

    camera.Stop();
    world.Step(1);
    EXPECT_EQ(pictures.size(), 15u);
}

TEST(Cameras, AreTheVirtualPlayersAloneWhileADemoLasts) {
    TestWorld world;
    std::shared_ptr<void> demo = world.services.Get<Cameras>().BeginDemo();
    const auto camera = std::dynamic_pointer_cast<VirtualCamera>(CameraQuery().current());
    ASSERT_TRUE(camera);
    EXPECT_EQ(camera->guide(), PlayerGuide::Commands);
    demo.reset();
    EXPECT_EQ(camera->guide(), PlayerGuide::Pointer);
}

static Task<void> WriteVideo(std::filesystem::path file, glm::ivec2 size = {64, 36}) {
    VideoFormat format;
    format.size = size;
    format.sampleRate = 0;
    VideoWriter writer(file, format);
    for (int i = 0; i < 3; ++i) {
        Image gray(size);
        std::fill(gray.bytes().begin(), gray.bytes().end(), std::uint8_t(60 + 60 * i));
        writer.AddPicture(std::make_shared<VideoPicture>(std::move(gray)), i * 33'000'000);
    }
    co_await writer.Finish();
}

TEST(VideoFileCamera, ShowsAVideoAgainAndAgain) {
    TestWorld world;
    const std::filesystem::path file = world.dataFolder / "video.mp4";
    const Task<void> writing = WriteVideo(file);
    ASSERT_TRUE(world.StepUntil([&] { return !writing.IsRunning(); }));

    world.services.Get<Cameras>().Choose(file);
    const std::shared_ptr<CameraDevice> camera = CameraQuery().current();
    std::vector<int> brightness;
    camera->pictureTaken.Subscribe(world.lifetime(),
        [&](const auto& picture) { brightness.push_back(picture->ToImage().Pixel(30, 20).r); });
    camera->Start();
    const auto isFirst = [](int value) { return value > 50 && value < 70; };
    EXPECT_TRUE(world.StepUntil([&] { // a busy machine may miss some
        return std::count_if(brightness.begin(), brightness.end(), isFirst) >= 2;
    }));
}

TEST(VideoFileCamera, FillsAnUnusualShapeUp) {
    TestWorld world;
    for (const auto& [size, filledUp] :
        {std::pair<glm::ivec2, glm::ivec2>({96, 96}, {128, 96}), {{160, 100}, {178, 100}},
            {{212, 120}, {214, 120}}, {{192, 72}, {192, 108}}, {{72, 96}, {72, 128}}}) {
        const std::filesystem::path file = world.dataFolder / fmt::format("{}.mp4", size.x);
        const Task<void> writing = WriteVideo(file, size);
        ASSERT_TRUE(world.StepUntil([&] { return !writing.IsRunning(); }));

        VideoFileCamera camera(file);
        Image picture;
        camera.pictureTaken.Subscribe(
            world.lifetime(), [&](const auto& taken) { picture = taken->ToImage(); });
        camera.Start();
        ASSERT_TRUE(world.StepUntil([&] { return !picture.IsEmpty(); }));
        ASSERT_EQ(picture.size(), filledUp) << size.x;
        EXPECT_EQ(picture.Pixel(0, 0).r, 0);
        EXPECT_GT(picture.Pixel(filledUp.x / 2, filledUp.y / 2).r, 50);
    }
}
