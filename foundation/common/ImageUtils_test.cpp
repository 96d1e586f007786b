/*
 * Saves a small two-coloured texture over an existing file, reads it back, and checks that
 * failures reach the caller through the task.
 */
#include "engine/render/Texture.h"
#include "engine/storage/Files.h"
#include "engine/testing/TestWorld.h"
#include "foundation/common/ImageUtils.h"

using ImageUtils::OutputType;

TEST(ImageUtilsTest, SavesATextureInPlaceOfTheOldFile) {
    TestWorld world;
    const std::filesystem::path file = world.dataFolder.path() / "thumbnail.jpg";
    // The old content is no picture, so loading the file below can only succeed if it was
    // replaced.
    ReplaceFile(file, std::string(100'000, 'x'));
    Image image(glm::ivec2(32, 16));
    for (int x = 0; x < 32; ++x)
        for (int y = 0; y < 16; ++y)
            image.SetPixel(x, y, y < 8 ? glm::u8vec4(255, 0, 0, 255) : glm::u8vec4(0, 0, 255, 255));

    const auto save = [&](const std::filesystem::path& path, OutputType type) {
        const Task<void> saving = ImageUtils::SaveTextureAsync(std::make_shared<Texture>(image), type, path);
        // Saving moves to a worker and back, so the world has to be stepped until the task ends.
        EXPECT_TRUE(world.StepUntil([&] { return !saving.IsRunning(); }));
        return saving;
    };
    save(file, OutputType::jpeg).result();
    const Image saved = Image::Load(file);
    EXPECT_EQ(saved.size(), glm::ivec2(32, 16));
    // JPEG loses a little colour, hence more than 200 instead of exactly 255.
    EXPECT_GT(saved.Pixel(16, 2).r, 200); // the right way up
    EXPECT_GT(saved.Pixel(16, 13).b, 200);

    EXPECT_ANY_THROW(save(file / "below a file.jpg", OutputType::jpeg).result());
    EXPECT_THROW(save(file, OutputType(1)).result(), std::invalid_argument);
}
