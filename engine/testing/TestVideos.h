#pragma once

#include "engine/testing/TestSounds.h"
#include "engine/testing/TestWorld.h"
#include "engine/video/VideoPicture.h"
#include "engine/video/VideoWriter.h"

// Videos for tests. Their pictures tell their time: each is a little brighter than the one before, with a red
// upper edge. Their sound is a tone.
class TestVideo {
public:
    static constexpr glm::ivec2 size {320, 180};
    static constexpr int picturesPerSecond = 20;

    static std::uint8_t GrayOf(int number) { return std::uint8_t(40 + number * 4); }

    static std::shared_ptr<const VideoPicture> Picture(int number) {
        Image image(size);
        for (int y = 0; y < size.y; ++y)
            for (int x = 0; x < size.x; ++x) {
                const std::uint8_t gray = GrayOf(number);
                image.SetPixel(
                    x, y, y < 40 ? glm::u8vec4(230, 20, 20, 255) : glm::u8vec4(gray, gray, gray, 255));
            }
        return std::make_shared<VideoPicture>(std::move(image));
    }

    static VideoFormat Format() {
        return {.size = size,
            .frameRate = picturesPerSecond,
            .videoBitRate = 1'000'000,
            .whenBusy = WhenBusy::Wait};
    }

    // The number of a picture that came out of a video.
    static int NumberOf(const Image& image) { return int(std::lround((image.Pixel(160, 100).g - 40) / 4.0)); }

    static void Fill(MediaSink& video, double seconds, float frequency = 440) {
        const std::vector<float> tone = Tone(frequency, seconds);
        for (int i = 0; i < int(seconds * picturesPerSecond); ++i) {
            const std::int64_t time = i * 1'000'000'000LL / picturesPerSecond;
            video.AddPicture(Picture(i), time);
            const std::size_t count = tone.size() / std::size_t(seconds * picturesPerSecond);
            video.AddSamples(std::span(tone).subspan(std::size_t(i) * count, count), time);
        }
    }

    static void Write(TestWorld& world, const std::filesystem::path& file, double seconds) {
        VideoWriter writer(file, Format());
        Fill(writer, seconds);
        const auto done = writer.Finish();
        ASSERT_TRUE(world.StepUntil([&] { return !done.IsRunning(); }));
        ASSERT_EQ(done.result(), file);
    }
};
