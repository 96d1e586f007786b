#include "engine/video/Mp4File.h"

Mp4File::Mp4File(const std::filesystem::path& file, const VideoFormat& format)
    : pictures_(format), pictureNanoseconds_(std::int64_t(1e9 / double(format.frameRate))) {
    const std::string address = "file:" + file.string();
    AVFormatContext* output = nullptr;
    CheckLibav(avformat_alloc_output_context2(&output, nullptr, "mp4", address.c_str()), "No MP4 files");
    output_.reset(output);
    pictureStream_ = AddStream(pictures_.codec());
    if (format.sampleRate > 0) {
        sound_.emplace(format);
        soundStream_ = AddStream(sound_->codec());
    }
    CheckLibav(avio_open(&output->pb, address.c_str(), AVIO_FLAG_WRITE), "Cannot write");

    AVDictionary* options = nullptr;
    av_dict_set(&options, "movflags", "faststart", 0); // can be watched before all of it has arrived
    const int result = avformat_write_header(output, &options);
    av_dict_free(&options);
    CheckLibav(result, "Cannot write");
}

void Mp4File::Closer::operator()(AVFormatContext* output) const {
    avio_closep(&output->pb);
    avformat_free_context(output);
}

AVStream* Mp4File::AddStream(const AVCodecContext& codec) {
    AVStream* stream = avformat_new_stream(output_.get(), nullptr);
    CheckLibav(avcodec_parameters_from_context(stream->codecpar, &codec), "Cannot write");
    stream->time_base = codec.time_base;
    stream->avg_frame_rate = codec.framerate;
    return stream;
}

void Mp4File::Add(const std::shared_ptr<const VideoPicture>& picture, std::int64_t nanoseconds) {
    pictures_.Encode(picture, nanoseconds, WriteTo(pictureStream_, pictures_.codec()));
    end_ = std::max(end_, nanoseconds + pictureNanoseconds_);
}

void Mp4File::Add(std::span<const float> samples, std::int64_t nanoseconds) {
    if (sound_)
        sound_->Encode(samples, nanoseconds, WriteTo(soundStream_, sound_->codec()));
}

void Mp4File::Finish() {
    pictures_.Finish(WriteTo(pictureStream_, pictures_.codec()));
    if (sound_)
        sound_->Finish(end_, WriteTo(soundStream_, sound_->codec()));
    CheckLibav(av_write_trailer(output_.get()), "Cannot write");
    CheckLibav(avio_closep(&output_->pb), "Cannot write"); // also tells of errors before
}

PacketHandler Mp4File::WriteTo(AVStream* stream, const AVCodecContext& codec) {
    return [this, stream, &codec](AVPacket& packet) {
        packet.stream_index = stream->index;
        av_packet_rescale_ts(&packet, codec.time_base, stream->time_base);
        CheckLibav(av_interleaved_write_frame(output_.get(), &packet), "Cannot write");
        CheckLibav(output_->pb->error, "Cannot write");
    };
}
