#include "engine/camera/CameraPicture.h"
#include "engine/camera/virtualplayer/FigurePainter.h"
#include "engine/camera/virtualplayer/Room.h"
#include "engine/camera/virtualplayer/VirtualPlayer.h"
#include "engine/render/Texture.h"

#include <benchmark/benchmark.h>
#include <opencv2/core.hpp>

#include <cstring>

// To reach: a picture gets from the driver's buffer to the graphics card with a single copy, and the small
// one for the detectors costs little beside it.

static constexpr glm::ivec2 size(1280, 720);

static std::vector<std::uint8_t> DriversBuffer() {
    return std::vector<std::uint8_t>(size.x * size.y * 2, 100);
}

static CameraPicture PictureIn(const std::vector<std::uint8_t>& buffer) {
    YuvPicture yuv;
    yuv.size = size;
    yuv.planes = {buffer.data()};
    yuv.rowBytes = {size.x * 2};
    return CameraPicture(yuv, {}, nullptr);
}

static void CopyOfACameraPicture(benchmark::State& state) {
    const std::vector<std::uint8_t> buffer = DriversBuffer();
    std::vector<std::uint8_t> copy(buffer.size());
    for (auto _ : state) {
        std::memcpy(copy.data(), buffer.data(), buffer.size());
        benchmark::DoNotOptimize(copy.data());
        benchmark::ClobberMemory();
    }
}
BENCHMARK(CopyOfACameraPicture)->Unit(benchmark::kMillisecond);

static void CameraPictureToTexture(benchmark::State& state) {
    const std::vector<std::uint8_t> buffer = DriversBuffer();
    Texture texture(size);
    for (auto _ : state)
        PictureIn(buffer).CopyTo(texture);
}
BENCHMARK(CameraPictureToTexture)->Unit(benchmark::kMillisecond);

static void CameraPictureToDetectors(benchmark::State& state) {
    const std::vector<std::uint8_t> buffer = DriversBuffer();
    cv::Mat small;
    for (auto _ : state)
        PictureIn(buffer).CopyScaled({256, 144}, small);
}
BENCHMARK(CameraPictureToDetectors)->Unit(benchmark::kMillisecond);

// Of the virtual camera: the longer it takes, the more of its pictures come too late for the pose network.
static void PictureOfTwoDrawnPlayers(benchmark::State& state) {
    const Image room = virtualplayer::PaintRoom({}, size);
    virtualplayer::VirtualPlayer left(virtualplayer::looks[0], -0.6f), right(virtualplayer::looks[3], 0.6f);
    virtualplayer::FigurePainter painter;
    for (auto _ : state) {
        Image picture(room);
        painter.Draw(picture, {}, std::vector {left.figure(), right.figure()});
        benchmark::DoNotOptimize(picture.bytes().data());
    }
}
BENCHMARK(PictureOfTwoDrawnPlayers)->Unit(benchmark::kMillisecond);
