/*
 * Runs captures and video stills in a test world and judges the saved JPEG files by their size and
 * the color of single pixels. The fixture puts a red box, on the layer that plain thumbnails leave
 * out, before a green background, so one pixel tells which kind of picture was taken.
 */
#include "media/capture/ThumbnailCapturer.h"

#include "engine/testing/TestVideos.h"
#include "foundation/settings/GameDataStore.h"
#include "media/capture/AssetImageGenerator.h"
#include "media/testing/TestRecording.h"

class Thumbnails : public testing::Test {
protected:
    Thumbnails() {
        world.camera.background = Color(0, 1, 0, 1);
        ActiveScene().FindNamed("Box")->layer = LayerNamed("SceneCapturerExcluded");
    }

    // Removes the file after reading, so that the next call waits for a new one instead of finding
    // the old.
    Image Saved() {
        EXPECT_TRUE(world.StepUntil([&] { return std::filesystem::exists(path); }));
        Image image = Image::Load(path);
        std::filesystem::remove(path);
        return image;
    }

    // "red", "green", "blue"
    static std::string ColorOf(const glm::u8vec4& pixel) {
        // The threshold allows for what JPEG does to colors.
        return pixel.r > 200 ? "red" : pixel.g > 200 ? "green" : pixel.b > 200 ? "blue" : "none";
    }

    // Declared first because the capturer is added to its scene and path lies in its folder.
    TestRecording world;
    ThumbnailCapturer& capturer = ActiveScene().Add("Capturer").Add<ThumbnailCapturer>();
    const std::filesystem::path path = world.dataFolder / "thumbnail.jpg";
};

TEST_F(Thumbnails, AreTakenAtTheEndIfNobodyDidBefore) {
    world.Step(0);
    capturer.doThumbnailSave.Publish(path);
    const Image small = Saved();
    EXPECT_EQ(small.size(), glm::ivec2(427, 240));
    EXPECT_EQ(ColorOf(small.Pixel(200, 60)), "green"); // the red box is left out
    EXPECT_EQ(ColorOf(small.Pixel(200, 180)), "blue");

    capturer.doThumbnailSaveDefaultToRawThumbnail.Publish(path, SceneCapturer::Size::p720);
    const Image large = Saved();
    EXPECT_EQ(large.size(), glm::ivec2(1280, 720));
    // The same spot as in the small picture: row 180 of 720 is row 60 of 240.
    EXPECT_EQ(ColorOf(large.Pixel(600, 180)), "red");
    EXPECT_NE(world.camera.layers & LayerNamed("SceneCapturerExcluded"), 0u);
}

TEST_F(Thumbnails, ShowTheLastMomentThatWasChosen) {
    world.Step(0);
    capturer.doRawThumbnailCapture.Publish();
    world.Play(0.2f);
    // Without the box, green proves that the second picture was saved, not the first.
    ActiveScene().FindNamed("Box")->SetActive(false);
    capturer.doRawThumbnailCaptureWithSize.Publish(SceneCapturer::Size::p240);
    capturer.doThumbnailSave.Publish(path); // waits for the picture
    EXPECT_EQ(ColorOf(Saved().Pixel(200, 60)), "green");
}

TEST_F(Thumbnails, SurviveAFailedSave) {
    world.Step(0);
    // A path below a plain file can't be written.
    capturer.doThumbnailSave.Publish(world.dataFolder.Write("file", "") / "x.jpg");
    std::vector<std::string> errors;
    // Stops asking once there are errors, so that a later call doesn't replace them with an empty
    // list.
    world.StepUntil([&] { return !errors.empty() || !(errors = world.TakeErrors()).empty(); });
    EXPECT_EQ(errors.size(), 1u);
    capturer.doThumbnailSave.Publish(path);
    EXPECT_EQ(Saved().size(), glm::ivec2(427, 240));
}

TEST_F(Thumbnails, CanBeSwitchedOff) {
    // Set before the first step, since OnStart reads it to decide on the subscriptions.
    GameDataStore::instance().enableThumbnailCapturer = false;
    world.Step(0);
    capturer.doThumbnailSave.Publish(path);
    world.Play(0.2f);
    EXPECT_FALSE(std::filesystem::exists(path));
}

TEST(AssetImageGenerator, SavesTheBeginningOfAVideo) {
    TestWorld world;
    TestVideo::Write(world, world.dataFolder / "video.mp4", 0.5);
    const std::filesystem::path still = world.dataFolder / "still.jpg";
    const auto task = AssetImageGenerator::GenerateAsync(world.dataFolder / "video.mp4", still);
    ASSERT_TRUE(world.StepUntil([&] { return !task.IsRunning(); }));
    EXPECT_EQ(Image::Load(still).size(), glm::ivec2(240, 135));
}
