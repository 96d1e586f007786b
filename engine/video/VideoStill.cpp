#include "engine/video/VideoStill.h"

#include "engine/video/DecodedPicture.h"
#include "engine/video/VideoDecoder.h"

#include <stdexcept>

static Image ReadStill(const std::string& source, double seconds) {
    VideoDecoder video(source, seconds);
    while (video.queue.error().empty())
        if (const Libav<AVFrame> picture = video.queue.TakePicture(0, seconds, Blocking::Yes))
            return ImageOf(*picture);
    throw std::runtime_error(source + ": " + video.queue.error());
}

Task<Image> VideoStill(std::string source, double seconds) {
    co_await OnWorker();
    co_return ReadStill(source, seconds);
}
