#include "engine/video/VideoPicture.h"

// Done here and not by a library: the one at hand wakes all cores for it, the other takes three times as
// long. The numbers are those of the standard BT.601, in parts of 256.

static int Red(std::uint32_t pixel) { return int(pixel & 255); }
static int Green(std::uint32_t pixel) { return int(pixel >> 8 & 255); }
static int Blue(std::uint32_t pixel) { return int(pixel >> 16 & 255); }

static void MakeBrightness(const std::uint32_t* pixels, int count, std::uint8_t* __restrict brightness) {
    for (int i = 0; i < count; ++i) {
        const std::uint32_t pixel = pixels[i];
        brightness[i] = std::uint8_t((66 * Red(pixel) + 129 * Green(pixel) + 25 * Blue(pixel) + 4'224) >> 8);
    }
}

// Each colour stands for two pixels of the row and the two below.
static void MakeColors(const std::uint32_t* above, const std::uint32_t* below, int count,
    std::uint8_t* __restrict blueness, std::uint8_t* __restrict redness) {
    static constexpr int middle = (128 << 10) + 512;
    for (int i = 0; i < count; ++i) {
        const std::uint32_t pixels[] = {above[2 * i], above[2 * i + 1], below[2 * i], below[2 * i + 1]};
        const int red = Red(pixels[0]) + Red(pixels[1]) + Red(pixels[2]) + Red(pixels[3]);
        const int green = Green(pixels[0]) + Green(pixels[1]) + Green(pixels[2]) + Green(pixels[3]);
        const int blue = Blue(pixels[0]) + Blue(pixels[1]) + Blue(pixels[2]) + Blue(pixels[3]);
        blueness[i] = std::uint8_t((112 * blue - 74 * green - 38 * red + middle) >> 10);
        redness[i] = std::uint8_t((112 * red - 94 * green - 18 * blue + middle) >> 10);
    }
}

const std::uint8_t* VideoPicture::planes() const {
    std::call_once(wereMade_, [this] {
        const glm::ivec2 size = image_.size();
        const std::size_t area = std::size_t(size.x) * size.y;
        planes_ = std::make_unique_for_overwrite<std::uint8_t[]>(area * 3 / 2);
        const auto* pixels = reinterpret_cast<const std::uint32_t*>(image_.bytes().data());
        std::uint8_t* brightness = planes_.get();
        std::uint8_t* blueness = brightness + area;
        std::uint8_t* redness = blueness + area / 4;
        for (int y = 0; y < size.y; y += 2) {
            const std::uint32_t* row = pixels + std::size_t(y) * size.x;
            MakeBrightness(row, 2 * size.x, brightness + std::size_t(y) * size.x);
            const std::size_t index = std::size_t(y / 2) * (size.x / 2);
            MakeColors(row, row + size.x, size.x / 2, blueness + index, redness + index);
        }
    });
    return planes_.get();
}
