#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswresample/swresample.h>
}

// FFmpeg's C interface with owners and exceptions, for those who read and write sounds and videos. Not for
// headers that many include.

struct LibavDeleter {
    void operator()(AVFormatContext* input) const { avformat_close_input(&input); }
    void operator()(AVCodecContext* codec) const { avcodec_free_context(&codec); }
    void operator()(AVPacket* packet) const { av_packet_free(&packet); }
    void operator()(AVFrame* frame) const { av_frame_free(&frame); }
    void operator()(SwrContext* resampler) const { swr_free(&resampler); }
};

template <class T> using Libav = std::unique_ptr<T, LibavDeleter>;

// The result itself if it is none of the library's errors.
int CheckLibav(int result, std::string_view whatFailed);

// A file's path or an http(s) address, whose certificate is checked. Nothing else is opened, whatever the
// text says. `isCancelled` is asked now and then, also while a server keeps silent.
class MediaInput {
public:
    explicit MediaInput(const std::string& source, std::function<bool()> isCancelled = {});

    AVFormatContext& format() const { return *format_; }
    double length() const; // in seconds; 0 if the file doesn't say

    // The best stream of a kind, or none.
    AVStream* FindStream(AVMediaType type) const;
    static Libav<AVCodecContext> OpenDecoder(const AVStream& stream, int threadCount = 1);

    bool Read(AVPacket& packet); // false at the end

    bool CanSeek() const { return format_->pb && (format_->pb->seekable & AVIO_SEEKABLE_NORMAL); }

    // To the last point at or before the time from which decoding can begin.
    void Seek(double seconds);

private:
    std::unique_ptr<std::function<bool()>> isCancelled_;
    Libav<AVFormatContext> format_;
};
