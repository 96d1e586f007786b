#pragma once

#include "engine/audio/Libav.h"
#include "engine/audio/SoundFile.h"
#include "engine/video/SoundTimeline.h"
#include "engine/video/VideoQueue.h"

#include <string>
#include <thread>

// Opens and decodes a video on a thread of its own, a little ahead of what is seen and heard.
//
// The clock of a video is its sound. Where there is none, there is silence, so that both always have the
// same length.
class VideoDecoder {
public:
    explicit VideoDecoder(std::string source, double startSeconds = 0);
    ~VideoDecoder();

    VideoQueue queue; // what is ready

    static std::unique_ptr<SampleReader> NewSoundReader(std::shared_ptr<VideoDecoder> decoder, int seek);

private:
    void Work();
    void Open();
    void OpenInput();
    bool SeekIfAsked();
    void GoTo(double seconds);
    void Decode(AVStream* stream, AVCodecContext* decoder, const AVPacket* packet);
    void TakeDecodedPicture();
    void TakeDecodedSound();
    void DropPadding(std::vector<float>& samples) const;
    void AddSilenceUntil(double time);
    void EndLoop();
    double TimeAfterSeek(const AVStream& stream) const;

    const std::string source_;
    std::unique_ptr<MediaInput> input_;
    AVStream* pictureStream_ = nullptr;
    AVStream* soundStream_ = nullptr;
    Libav<AVCodecContext> pictureDecoder_;
    Libav<AVCodecContext> soundDecoder_;
    Libav<AVFrame> frame_;
    StereoConverter converter_;
    SoundTimeline timeline_;
    VideoInfo video_;
    double seekStart_ = 0;
    double loopStart_ = 0;
    double lastPictureEnd_ = 0;
    bool hasReadAll_ = false;
    Libav<AVFrame> frameBeforeStart_; // is seen at the start of the seek if the next one comes later
    std::thread thread_;              // which all of these belong to
};
