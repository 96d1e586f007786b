#include "engine/audio/Libav.h"

#include <fmt/format.h>

#include <stdexcept>

// The library would write to the terminal what we throw.
static const bool isQuiet = [] {
    av_log_set_level(AV_LOG_QUIET);
    return true;
}();

int CheckLibav(int result, std::string_view whatFailed) {
    if (result >= 0)
        return result;
    char text[AV_ERROR_MAX_STRING_SIZE] = {};
    av_strerror(result, text, sizeof text);
    throw std::runtime_error(fmt::format("{}: {}", whatFailed, text));
}

static bool IsWebAddress(const std::string& source) {
    return source.starts_with("http://") || source.starts_with("https://");
}

static int AskWhetherCancelled(void* isCancelled) {
    return (*static_cast<std::function<bool()>*>(isCancelled))();
}

MediaInput::MediaInput(const std::string& source, std::function<bool()> isCancelled)
    : isCancelled_(std::make_unique<std::function<bool()>>(std::move(isCancelled))) {
    AVFormatContext* format = avformat_alloc_context();
    if (*isCancelled_)
        format->interrupt_callback = {AskWhetherCancelled, isCancelled_.get()};

    AVDictionary* options = nullptr;
    if (IsWebAddress(source)) {
        av_dict_set(&options, "protocol_whitelist", "http,https,tcp,tls", 0);
        av_dict_set(&options, "tls_verify", "1", 0);
        av_dict_set(&options, "ca_file", "/etc/ssl/certs/ca-certificates.crt", 0);
        av_dict_set(&options, "rw_timeout", "15000000", 0); // microseconds
    } else {
        av_dict_set(&options, "protocol_whitelist", "file", 0);
    }
    const std::string address = IsWebAddress(source) ? source : "file:" + source;
    const int result = avformat_open_input(&format, address.c_str(), nullptr, &options);
    av_dict_free(&options);
    format_.reset(result < 0 ? nullptr : format); // a failure has freed it
    CheckLibav(result, "Cannot open");
    CheckLibav(avformat_find_stream_info(format, nullptr), "Cannot read");
}

double MediaInput::length() const {
    return format_->duration == AV_NOPTS_VALUE ? 0 : double(format_->duration) / AV_TIME_BASE;
}

AVStream* MediaInput::FindStream(AVMediaType type) const {
    const int index = av_find_best_stream(format_.get(), type, -1, -1, nullptr, 0);
    return index < 0 ? nullptr : format_->streams[index];
}

Libav<AVCodecContext> MediaInput::OpenDecoder(const AVStream& stream, int threadCount) {
    const AVCodec* codec = avcodec_find_decoder(stream.codecpar->codec_id);
    if (!codec)
        throw std::runtime_error("No decoder for this kind of file");
    Libav<AVCodecContext> decoder(avcodec_alloc_context3(codec));
    CheckLibav(avcodec_parameters_to_context(decoder.get(), stream.codecpar), "Unusable file");
    decoder->pkt_timebase = stream.time_base;
    decoder->thread_count = threadCount;
    CheckLibav(avcodec_open2(decoder.get(), codec, nullptr), "Cannot start the decoder");
    return decoder;
}

bool MediaInput::Read(AVPacket& packet) {
    const int result = av_read_frame(format_.get(), &packet);
    if (result == AVERROR_EOF)
        return false;
    CheckLibav(result, "Cannot read on");
    return true;
}

void MediaInput::Seek(double seconds) {
    const auto time = std::int64_t(seconds * AV_TIME_BASE);
    CheckLibav(avformat_seek_file(format_.get(), -1, INT64_MIN, time, time, 0), "Cannot go to that time");
}
