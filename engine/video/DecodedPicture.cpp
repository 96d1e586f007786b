#include "engine/video/DecodedPicture.h"

extern "C" {
#include <libavutil/frame.h>
}

static std::optional<YuvLayout> LayoutOf(const AVFrame& frame) {
    switch (frame.format) {
    case AV_PIX_FMT_YUV420P:
    case AV_PIX_FMT_YUVJ420P:
        return YuvLayout::Yuv420;
    case AV_PIX_FMT_YUV422P:
    case AV_PIX_FMT_YUVJ422P:
        return YuvLayout::Yuv422;
    case AV_PIX_FMT_YUV444P:
    case AV_PIX_FMT_YUVJ444P:
        return YuvLayout::Yuv444;
    case AV_PIX_FMT_NV12:
        return YuvLayout::Nv12;
    default:
        return {};
    }
}

static bool IsFullRange(const AVFrame& frame) {
    return frame.color_range == AVCOL_RANGE_JPEG || frame.format == AV_PIX_FMT_YUVJ420P
        || frame.format == AV_PIX_FMT_YUVJ422P || frame.format == AV_PIX_FMT_YUVJ444P;
}

std::optional<YuvPicture> ViewOf(const AVFrame& frame) {
    const std::optional<YuvLayout> layout = LayoutOf(frame);
    if (!layout)
        return {};
    YuvPicture picture;
    picture.layout = *layout;
    picture.size = {frame.width, frame.height};
    for (std::size_t i = 0; i < picture.planes.size(); ++i) {
        picture.planes[i] = frame.data[i];
        picture.rowBytes[i] = frame.linesize[i];
    }
    picture.range = IsFullRange(frame) ? YuvRange::Full : YuvRange::Limited;
    // Films that don't tell follow the custom: large ones use the newer standard.
    const bool isBt709 = frame.colorspace == AVCOL_SPC_BT709
        || (frame.colorspace == AVCOL_SPC_UNSPECIFIED && frame.height >= 720 && !IsFullRange(frame));
    picture.matrix = isBt709 ? YuvMatrix::Bt709 : YuvMatrix::Bt601;
    return picture;
}
