#include "engine/camera/VideoFileCamera.h"

#include "engine/audio/Libav.h"
#include "engine/video/DecodedPicture.h"

#include <fmt/format.h>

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
        mailbox()->Deliver(std::make_shared<const CameraPicture>(*ViewOf(*frame), due, frame));
    }
}
