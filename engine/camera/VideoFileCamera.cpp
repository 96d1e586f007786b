#include "engine/camera/VideoFileCamera.h"

#include "engine/audio/Libav.h"
#include "engine/video/DecodedPicture.h"

#include <fmt/format.h>
#include <opencv2/core.hpp>

namespace {

// The pictures of a video, one after the other.
class VideoPictures {
public:
    explicit VideoPictures(const std::filesystem::path& file)
        : input_(file), stream_(input_.FindStream(AVMEDIA_TYPE_VIDEO)), packet_(av_packet_alloc()) {
        if (!stream_)
            throw std::runtime_error(fmt::format("There are no moving pictures in {}", file.string()));
        decoder_ = MediaInput::OpenDecoder(*stream_, 2);
    }

    std::shared_ptr<AVFrame> Next() { // none at the end
        const std::shared_ptr<AVFrame> frame(av_frame_alloc(), LibavDeleter());
        while (true) {
            const int result = avcodec_receive_frame(decoder_.get(), frame.get());
            if (result == 0)
                return frame;
            if (result != AVERROR(EAGAIN))
                return {};
            GiveToDecoder();
        }
    }

    double SecondsOf(const AVFrame& frame) const {
        return double(frame.best_effort_timestamp) * av_q2d(stream_->time_base);
    }

private:
    void GiveToDecoder() {
        while (input_.Read(*packet_)) {
            const bool isPicture = packet_->stream_index == stream_->index;
            if (isPicture)
                avcodec_send_packet(decoder_.get(), packet_.get()); // a damaged part is passed over
            av_packet_unref(packet_.get());
            if (isPicture)
                return;
        }
        avcodec_send_packet(decoder_.get(), nullptr); // the last pictures come now
    }

    MediaInput input_;
    AVStream* stream_;
    Libav<AVPacket> packet_;
    Libav<AVCodecContext> decoder_;
};

// The smallest size around the picture that has the nearest of the shapes which pose networks take.
glm::ivec2 UsableSize(glm::ivec2 size) {
    const auto misfit = [size](glm::ivec2 shape) {
        return std::abs(std::log(double(size.x) * shape.y / (double(size.y) * shape.x)));
    };
    const glm::ivec2 shape =
        std::ranges::min({glm::ivec2(16, 9), glm::ivec2(4, 3), glm::ivec2(9, 16)}, {}, misfit);
    // Rather a little too wide, since scaling rounds the width down.
    return glm::max(size, {(size.y * shape.x + shape.y - 1) / shape.y, size.x * shape.y / shape.x});
}

// With black bars, where it needs them.
std::shared_ptr<const CameraPicture> InUsableShape(std::shared_ptr<const CameraPicture> picture) {
    const glm::ivec2 size = UsableSize(picture->size());
    if (size == picture->size())
        return picture;
    const auto padded = std::make_shared<cv::Mat>(size.y, size.x, CV_8UC4, cv::Scalar(0, 0, 0, 255));
    const glm::ivec2 corner = (size - picture->size()) / 2;
    cv::Mat middle = (*padded)(cv::Rect(corner.x, corner.y, picture->size().x, picture->size().y));
    picture->CopyScaled(picture->size(), middle);
    const std::span<const std::uint8_t> bytes(padded->data, padded->total() * padded->elemSize());
    return std::make_shared<const CameraPicture>(size, bytes, picture->time(), padded);
}

} // namespace

VideoFileCamera::VideoFileCamera(std::filesystem::path file) : file_(std::move(file)) {
    const std::shared_ptr<AVFrame> first = VideoPictures(file_).Next();
    if (!first || !ViewOf(*first))
        throw std::runtime_error(fmt::format("The pictures in {} are of an unusual kind", file_.string()));
}

void VideoFileCamera::Open() {
    thread_ = std::make_unique<CameraThread>([this](const CameraThread& thread) {
        while (!thread.IsStopping())
            ShowOnce(thread);
    });
}

void VideoFileCamera::ShowOnce(const CameraThread& thread) {
    using Seconds = std::chrono::duration<double>;
    VideoPictures pictures(file_);
    const auto start = CameraPicture::Clock::now();
    std::optional<double> firstSeconds;
    while (const std::shared_ptr<AVFrame> frame = pictures.Next()) {
        const double seconds = pictures.SecondsOf(*frame);
        if (!firstSeconds)
            firstSeconds = seconds;
        const auto due =
            start + std::chrono::duration_cast<std::chrono::nanoseconds>(Seconds(seconds - *firstSeconds));
        thread.Wait(due - CameraPicture::Clock::now());
        if (thread.IsStopping())
            return;
        mailbox()->Report(CameraState::Running);
        mailbox()->Deliver(InUsableShape(std::make_shared<const CameraPicture>(*ViewOf(*frame), due, frame)));
    }
}
