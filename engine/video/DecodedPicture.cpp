#include "engine/video/DecodedPicture.h"

extern "C" {
#include <libavutil/frame.h>
#include <libswscale/swscale.h>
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

// Videos that don't tell follow the custom: large ones use the newer standard.
static bool IsBt709(const AVFrame& frame) {
    return frame.colorspace == AVCOL_SPC_BT709
        || (frame.colorspace == AVCOL_SPC_UNSPECIFIED && frame.height >= 720 && !IsFullRange(frame));
}

std::optional<YuvPicture> ViewOf(const AVFrame& frame) {
    const std::optional<YuvLayout> layout = LayoutOf(frame);
    const bool isUpsideDown = frame.linesize[0] < 0;
    if (!layout || isUpsideDown)
        return {};
    YuvPicture picture;
    picture.layout = *layout;
    picture.size = {frame.width, frame.height};
    for (std::size_t i = 0; i < picture.planes.size(); ++i) {
        picture.planes[i] = frame.data[i];
        picture.rowBytes[i] = frame.linesize[i];
    }
    picture.range = IsFullRange(frame) ? YuvRange::Full : YuvRange::Limited;
    picture.matrix = IsBt709(frame) ? YuvMatrix::Bt709 : YuvMatrix::Bt601;
    return picture;
}

Image ImageOf(const AVFrame& frame) {
    Image image({frame.width, frame.height});
    SwsContext* converter = sws_getContext(frame.width, frame.height, AVPixelFormat(frame.format),
        frame.width, frame.height, AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr, nullptr);
    const int* colors = sws_getCoefficients(IsBt709(frame) ? SWS_CS_ITU709 : SWS_CS_ITU601);
    sws_setColorspaceDetails(converter, colors, IsFullRange(frame), colors, 1, 0, 1 << 16, 1 << 16);
    std::uint8_t* rows = image.bytes().data();
    const int rowBytes = frame.width * 4;
    sws_scale(converter, frame.data, frame.linesize, 0, frame.height, &rows, &rowBytes);
    sws_freeContext(converter);
    return image;
}
