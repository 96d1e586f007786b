#include "engine/video/CameraRecorder.h"

#include "engine/audio/AudioSource.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/testing/TestFolder.h"
#include "engine/testing/TestVideos.h"
#include "engine/video/SoundRecorder.h"
#include "engine/video/VideoPlayer.h"

// After one second, a red box turns green and a tone begins. Above it is a blue one.
TEST(CameraRecorder, RecordsWhatIsSeenAndHeard) {
    TestWorld world;
    const TestFolder folder;
    SceneObject& scene = ActiveScene();
    auto& camera = scene.Add("Camera").Add<Camera>();
    camera.transform().SetPosition({0, 1, -10});
    const auto addBox = [&](float y, Color color) -> ShapeRenderer& {
        SceneObject& object = scene.Add("Box");
        object.transform().SetPosition({0, y, 0});
        return object.Add<ShapeRenderer>([&](ShapeRenderer& box) {
            box.size = {4, 1};
            box.look.color = color;
        });
    };
    addBox(1.5f, {0, 0, 1, 1});
    ShapeRenderer& box = addBox(0.5f, {1, 0, 0, 1});

    const auto writer = std::make_shared<VideoWriter>(folder / "scene.mp4", TestVideo::Format());
    {
        const RecordingClock clock;
        const CameraRecorder pictures(writer, clock, {camera}, 2);
        const SoundRecorder sound(writer, clock);
        for (int frame = 1; frame <= 120; ++frame) {
            if (frame == 60) {
                box.look.color = {0, 1, 0, 1};
                PlaySound(ToneClip(440, 1));
            }
            world.Step(1 / 60.0f);
        }
    }
    const auto done = writer->Finish();
    ASSERT_TRUE(world.StepUntil([&] { return !done.IsRunning(); }));

    VideoPlayer& player = scene.Add("Video").Add<VideoPlayer>();
    player.Open(done.result());
    ASSERT_TRUE(world.StepUntil([&] { return player.IsPrepared(); }));
    EXPECT_NEAR(player.length(), 2, 0.06);
    EXPECT_NEAR(player.lastFrame(), 39, 1); // every third frame

    double turnedGreen = 0;
    double becameLoud = 0;
    Heard heard;
    while (player.IsPlaying()) {
        const Image picture = player.CopyPicture();
        EXPECT_GT(picture.Pixel(160, 45).b, 200);
        const glm::u8vec4 color = picture.Pixel(160, 135);
        EXPECT_GT(std::max(color.r, color.g), 200);
        if (turnedGreen == 0 && color.g > 200)
            turnedGreen = player.time();
        if (becameLoud == 0 && LoudestOf(heard.samples) > 0.1f)
            becameLoud = player.time();
        world.Step(0.01f);
    }
    EXPECT_NEAR(turnedGreen, 1, 0.06);
    EXPECT_NEAR(becameLoud, 1, 0.03);
}
