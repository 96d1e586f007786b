#pragma once

#include "engine/render/YuvPicture.h"

#include <memory>
#include <optional>
#include <span>

struct AVCodecContext;

// Unpacks the pictures of cameras that send each as a JPEG file, colours as they are stored.
class JpegDecoder {
public:
    JpegDecoder();

    struct Result {
        YuvPicture picture;
        std::shared_ptr<const void> owner;
    };
    // None if the bytes are damaged.
    std::optional<Result> Decode(std::span<const std::uint8_t> bytes);

private:
    std::shared_ptr<AVCodecContext> decoder_;
};
