#include "engine/render/EdgedPicture.h"
#include "engine/render/Picture.h"
#include "engine/render/RenderTarget.h"
#include "engine/testing/TestWorld.h"

#include <gmock/gmock.h>

namespace {

Image Plain(glm::ivec2 size, glm::u8vec4 color) {
    Image image(size);
    for (int y = 0; y < size.y; ++y)
        for (int x = 0; x < size.x; ++x)
            image.SetPixel(x, y, color);
    return image;
}

} // namespace

TEST(Image, IsSavedAndReadAgain) {
    Image image = Plain({5, 3}, {10, 200, 30, 255});
    image.SetPixel(4, 0, {1, 2, 3, 100});
    const std::filesystem::path folder = std::filesystem::temp_directory_path();
    const std::filesystem::path png = folder / "zumalo-image-test.png",
                                jpeg = folder / "zumalo-image-test.jpg";
    image.Save(png);
    image.Save(jpeg);

    const Image exact = Image::Load(png);
    EXPECT_EQ(exact.size(), glm::ivec2(5, 3));
    EXPECT_THAT(exact.bytes(), testing::ElementsAreArray(image.bytes()));
    EXPECT_NEAR(Image::Load(jpeg).Pixel(0, 1).g, 200, 12);
    EXPECT_EQ(Image::SizeOfPng(png), glm::ivec2(5, 3));
    EXPECT_THROW(Image::SizeOfPng(jpeg), std::runtime_error);
    std::filesystem::remove(png);
    std::filesystem::remove(jpeg);

    EXPECT_THROW(Image::Load(png), std::runtime_error);
    EXPECT_THROW(Image::Decode(std::vector<std::uint8_t>(100, 7)), std::runtime_error);
    EXPECT_THROW(image.Save("/nowhere/picture.png"), std::runtime_error);
}

TEST(Texture, KeepsPixelsAndTakesParts) {
    Texture texture(Plain({8, 4}, {255, 0, 0, 255}));
    texture.UploadPart({6, 0}, Plain({2, 1}, {0, 0, 255, 128}));
    const Image read = texture.Read();
    EXPECT_EQ(glm::ivec4(read.Pixel(5, 0)), glm::ivec4(255, 0, 0, 255));
    EXPECT_EQ(glm::ivec4(read.Pixel(7, 0)), glm::ivec4(0, 0, 255, 128));
    EXPECT_EQ(glm::ivec4(read.Pixel(7, 1)), glm::ivec4(255, 0, 0, 255));
    EXPECT_THROW(texture.UploadPart({7, 0}, Plain({2, 1}, {})), std::invalid_argument);

    texture.Upload(Plain({3, 3}, {1, 2, 3, 255}));
    EXPECT_EQ(texture.size(), glm::ivec2(3, 3));
}

TEST(Texture, HasItsImageWhenSomebodyNeedsIt) {
    TestWorld world;
    const auto load = [] { return Plain({5, 3}, {100, 200, 0, 51}); };
    Texture loaded({5, 3}, load, Mipmaps::Made), replaced({5, 3}, load), extended({5, 3}, load);
    EXPECT_EQ(loaded.size(), glm::ivec2(5, 3));
    EXPECT_EQ(glm::ivec4(loaded.Read().Pixel(4, 2)), glm::ivec4(100, 200, 0, 51));

    replaced.Upload(Plain({2, 2}, {1, 2, 3, 255}));
    EXPECT_EQ(replaced.size(), glm::ivec2(2, 2));
    EXPECT_EQ(glm::ivec4(replaced.Read().Pixel(1, 1)), glm::ivec4(1, 2, 3, 255));
    extended.UploadPart({0, 0}, Plain({1, 1}, {1, 2, 3, 255}));
    EXPECT_EQ(glm::ivec4(extended.Read().Pixel(4, 2)), glm::ivec4(100, 200, 0, 51));
}

// The same two colours, side by side, as different devices deliver them.
TEST(Texture, TurnsYuvIntoColors) {
    constexpr int width = 8, height = 4, room = 4; // rows have some unused bytes at their end
    struct Half {
        std::uint8_t y, u, v;
    };
    const Half red {81, 90, 240}, white {235, 128, 128};
    const auto plane = [&](int columns, int rows, int bytesPerPixel, auto valueOf) {
        std::vector<std::uint8_t> bytes;
        for (int row = 0; row < rows; ++row) {
            for (int column = 0; column < columns; ++column)
                for (int byte = 0; byte < bytesPerPixel; ++byte)
                    bytes.push_back(valueOf(column < columns / 2 ? red : white, byte));
            bytes.insert(bytes.end(), room, 0);
        }
        return bytes;
    };
    const auto y = [](const Half& half, int) { return half.y; };
    const auto u = [](const Half& half, int) { return half.u; };
    const auto v = [](const Half& half, int) { return half.v; };
    const auto uv = [](const Half& half, int byte) { return byte == 0 ? half.u : half.v; };
    const auto yuyv = [](const Half& half, int byte) {
        return byte == 1 ? half.u : byte == 3 ? half.v : half.y;
    };

    struct Case {
        YuvLayout layout;
        std::vector<std::vector<std::uint8_t>> planes;
        std::array<int, 3> rowBytes;
    };
    const Case cases[] = {
        {YuvLayout::Yuyv, {plane(width / 2, height, 4, yuyv)}, {width * 2 + room}},
        {YuvLayout::Nv12, {plane(width, height, 1, y), plane(width / 2, height / 2, 2, uv)},
            {width + room, width + room}},
        {YuvLayout::Yuv420,
            {plane(width, height, 1, y), plane(width / 2, height / 2, 1, u),
                plane(width / 2, height / 2, 1, v)},
            {width + room, width / 2 + room, width / 2 + room}},
        {YuvLayout::Yuv444,
            {plane(width, height, 1, y), plane(width, height, 1, u), plane(width, height, 1, v)},
            {width + room, width + room, width + room}},
    };
    Texture texture({1, 1});
    for (const Case& known : cases) {
        YuvPicture picture {.layout = known.layout, .size = {width, height}, .rowBytes = known.rowBytes};
        for (std::size_t i = 0; i < known.planes.size(); ++i)
            picture.planes[i] = known.planes[i].data();
        texture.Upload(picture);
        const Image read = texture.Read();
        for (const int row : {0, height - 1}) {
            const glm::ivec4 left = read.Pixel(0, row), right = read.Pixel(width - 1, row);
            EXPECT_TRUE(left.r > 250 && left.g < 5 && left.b < 5) << int(known.layout);
            EXPECT_TRUE(right.r > 250 && right.g > 250 && right.b > 250) << int(known.layout);
        }
    }
}

TEST(Picture, StandsInForAMissingOne) {
    TestWorld world;
    EXPECT_GT(Picture("icons/no such thing").size().x, 0);
    EXPECT_EQ(Picture("icons/no such thing").texture, Picture("icons/no such thing").texture);
    EXPECT_THAT(world.TakeErrors(), testing::ElementsAre(testing::HasSubstr("icons/no such thing")));
}

TEST(RenderTarget, IsReadLaterInOrder) {
    TestWorld world;
    std::vector<int> reds;
    RenderTarget target({64, 32});
    for (const int value : {10, 20, 30}) {
        target.texture()->Upload(Plain({64, 32}, {value, 0, 0, 255}));
        target.ReadLater([&](Image image) { reds.push_back(image.Pixel(63, 31).r); });
    }
    EXPECT_TRUE(reds.empty());
    EXPECT_TRUE(world.StepUntil([&] { return reds.size() == 3; }));
    EXPECT_EQ(reds, (std::vector {10, 20, 30}));

    auto gone = std::make_unique<RenderTarget>(glm::ivec2(8, 8));
    gone->ReadLater([&](Image) { reds.push_back(0); });
    gone.reset();
    world.Step(0.1f);
    EXPECT_EQ(reds.size(), 3u);
}

TEST(Picture, GetsAnEvenEdgeAllAround) {
    TestWorld world;
    const PictureRef plain = Picture("signs/stop");
    const auto [edged, edgedWidth] = WithEdge("signs/stop", 2, 0.2f, {1, 0, 0});
    const float width = 0.1f * plain.size().x;
    EXPECT_NEAR(edged.size().x, plain.size().x + 2 * width, 0.01f);
    EXPECT_FLOAT_EQ(edgedWidth, 2.4f);

    const Image before = plain.texture->Read(), after = edged.texture->Read();
    const int margin = (after.size().x - before.size().x) / 2, middle = before.size().y / 2;
    int side = 0; // where the figure begins
    while (before.Pixel(side, middle).a < 255)
        ++side;
    EXPECT_EQ(after.Pixel(margin + side, margin + middle), before.Pixel(side, middle));
    EXPECT_EQ(after.Pixel(int(margin + side - width / 2), margin + middle), glm::u8vec4(255, 0, 0, 255));
    EXPECT_EQ(after.Pixel(0, 0).a, 0);
}
