#include "engine/video/VideoDecoder.h"

#include "engine/audio/AudioMixer.h"
#include "engine/video/DecodedPicture.h"

extern "C" {
#include <libswscale/swscale.h>
}

#include <algorithm>
#include <stdexcept>
#include <utility>

static constexpr int rate = AudioMixer::sampleRate;

// How much later than its picture the sound may stand in a file. What isn't there by then is silent.
static constexpr double latestSound = 1;

// A damaged file may say that it goes on next year: the silence until then would fill the memory.
static constexpr double longestGap = 300;

// The graphics card takes the usual layouts as they are; the others are turned into one of them here.
static Libav<AVFrame> InDrawableLayout(Libav<AVFrame> frame) {
    if (ViewOf(*frame))
        return frame;
    Libav<AVFrame> copy(av_frame_alloc());
    copy->format = AV_PIX_FMT_YUV420P;
    copy->width = frame->width;
    copy->height = frame->height;
    CheckLibav(av_frame_get_buffer(copy.get(), 0), "No memory for a picture");
    SwsContext* converter = sws_getContext(frame->width, frame->height, AVPixelFormat(frame->format),
        frame->width, frame->height, AV_PIX_FMT_YUV420P, SWS_BILINEAR, nullptr, nullptr, nullptr);
    if (!converter)
        throw std::runtime_error("This kind of picture cannot be shown");
    sws_scale(converter, frame->data, frame->linesize, 0, frame->height, copy->data, copy->linesize);
    sws_freeContext(converter);
    return copy;
}

VideoDecoder::VideoDecoder(std::string source, double startSeconds)
    : queue(startSeconds),
      source_(std::move(source)),
      frame_(av_frame_alloc()),
      timeline_(rate, 2),
      seekStart_(startSeconds),
      thread_([this] { Work(); }) {}

VideoDecoder::~VideoDecoder() {
    queue.Stop();
    thread_.join();
}

void VideoDecoder::Work() {
    try {
        Open();
        const Libav<AVPacket> packet(av_packet_alloc());
        while (queue.WaitForWork()) {
            if (!SeekIfAsked() && hasReadAll_)
                GoTo(0);
            if (!input_->Read(*packet))
                EndLoop();
            else if (packet->stream_index == pictureStream_->index)
                Decode(pictureStream_, pictureDecoder_.get(), packet.get());
            else if (soundStream_ && packet->stream_index == soundStream_->index)
                Decode(soundStream_, soundDecoder_.get(), packet.get());
            av_packet_unref(packet.get());
        }
    } catch (const std::exception& error) {
        queue.Fail(error.what());
    }
}

void VideoDecoder::Open() {
    OpenInput();
    video_.size = {pictureStream_->codecpar->width, pictureStream_->codecpar->height};
    video_.length = input_->length();
    if (pictureStream_->avg_frame_rate.num > 0)
        video_.frameRate = av_q2d(pictureStream_->avg_frame_rate);
    if (seekStart_ > 0)
        GoTo(seekStart_);
}

void VideoDecoder::OpenInput() {
    input_ = std::make_unique<MediaInput>(source_, [this] { return queue.IsStopping(); });
    pictureStream_ = input_->FindStream(AVMEDIA_TYPE_VIDEO);
    if (!pictureStream_)
        throw std::runtime_error("There are no pictures in it");
    pictureDecoder_ = MediaInput::OpenDecoder(*pictureStream_, 2);
    soundStream_ = input_->FindStream(AVMEDIA_TYPE_AUDIO);
    if (soundStream_)
        soundDecoder_ = MediaInput::OpenDecoder(*soundStream_);
}

bool VideoDecoder::SeekIfAsked() {
    const std::optional<double> start = queue.BeginSeek();
    if (!start)
        return false;
    seekStart_ = *start;
    loopStart_ = 0;
    lastPictureEnd_ = 0;
    frameBeforeStart_.reset();
    timeline_ = SoundTimeline(rate, 2);
    GoTo(seekStart_);
    return true;
}

void VideoDecoder::GoTo(double seconds) {
    hasReadAll_ = false;
    converter_ = {};
    if (!input_->CanSeek()) // some servers only send whole files
        return OpenInput();
    input_->Seek(seconds);
    avcodec_flush_buffers(pictureDecoder_.get());
    if (soundDecoder_)
        avcodec_flush_buffers(soundDecoder_.get());
}

// Without a packet, what the decoder still holds back.
void VideoDecoder::Decode(AVStream* stream, AVCodecContext* decoder, const AVPacket* packet) {
    avcodec_send_packet(decoder, packet); // a damaged part is passed over
    while (avcodec_receive_frame(decoder, frame_.get()) == 0)
        if (stream == pictureStream_)
            TakeDecodedPicture();
        else
            TakeDecodedSound();
}

double VideoDecoder::TimeAfterSeek(const AVStream& stream) const {
    const std::int64_t start = input_->format().start_time;
    const double begin = start == AV_NOPTS_VALUE ? 0 : double(start) / AV_TIME_BASE;
    const double time = loopStart_ + double(frame_->best_effort_timestamp) * av_q2d(stream.time_base) - begin;
    if (time > seekStart_ + timeline_.seconds() + longestGap)
        throw std::runtime_error("Its times make no sense");
    return time;
}

void VideoDecoder::TakeDecodedPicture() {
    const bool hasTime = frame_->best_effort_timestamp != AV_NOPTS_VALUE;
    const double time = hasTime ? TimeAfterSeek(*pictureStream_) : lastPictureEnd_;
    lastPictureEnd_ = time + 1 / video_.frameRate;

    Libav<AVFrame> frame = InDrawableLayout(std::exchange(frame_, Libav<AVFrame>(av_frame_alloc())));
    const bool isBeforeStart = loopStart_ == 0 && time < seekStart_;
    if (isBeforeStart) {
        frameBeforeStart_ = std::move(frame);
        return;
    }
    if (frameBeforeStart_ && time > seekStart_)
        queue.AddPicture(std::move(frameBeforeStart_), seekStart_, video_);
    frameBeforeStart_.reset();
    queue.AddPicture(std::move(frame), time, video_);
    AddSilenceUntil(lastPictureEnd_ - (soundStream_ ? latestSound : 0));
}

// The last frame of an encoder is always full, whatever there was to fill it with.
void VideoDecoder::DropPadding(std::vector<float>& samples) const {
    if (soundStream_->duration <= 0)
        return;
    const double end = loopStart_ + double(soundStream_->duration) * av_q2d(soundStream_->time_base);
    const std::int64_t wanted = std::llround((end - TimeAfterSeek(*soundStream_)) * rate);
    if (wanted > 0 && wanted < std::int64_t(samples.size() / 2))
        samples.resize(std::size_t(wanted) * 2);
}

void VideoDecoder::TakeDecodedSound() {
    std::vector<float> samples;
    converter_.Convert(frame_.get(), samples);
    DropPadding(samples);
    timeline_.Add(samples, std::llround((TimeAfterSeek(*soundStream_) - seekStart_) * 1e9));
    queue.AddSound(timeline_.samples());
}

void VideoDecoder::AddSilenceUntil(double time) {
    timeline_.AddSilenceUntil(std::llround((time - seekStart_) * 1e9));
    queue.AddSound(timeline_.samples());
}

void VideoDecoder::EndLoop() {
    Decode(pictureStream_, pictureDecoder_.get(), nullptr);
    if (soundStream_)
        Decode(soundStream_, soundDecoder_.get(), nullptr);
    if (frameBeforeStart_) // the jump went to the last picture
        queue.AddPicture(std::move(frameBeforeStart_), seekStart_, video_);
    AddSilenceUntil(lastPictureEnd_);

    const double end = seekStart_ + timeline_.seconds();
    if (end <= loopStart_)
        throw std::runtime_error("No picture in it can be read");
    loopStart_ = end;
    hasReadAll_ = true;
    queue.EndLoop(end);
}

namespace {

class SoundReader : public SampleReader {
public:
    SoundReader(std::shared_ptr<VideoDecoder> decoder, int seek)
        : decoder_(std::move(decoder)), seek_(seek) {}

    Part Read(float* samples, std::size_t count, Blocking blocking) override {
        return decoder_->queue.TakeSound(seek_, samples, count, blocking);
    }

private:
    const std::shared_ptr<VideoDecoder> decoder_;
    const int seek_;
};

} // namespace

std::unique_ptr<SampleReader> VideoDecoder::NewSoundReader(std::shared_ptr<VideoDecoder> decoder, int seek) {
    return std::make_unique<SoundReader>(std::move(decoder), seek);
}
