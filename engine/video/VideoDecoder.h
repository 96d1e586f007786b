#pragma once

#include "engine/audio/Libav.h"
#include "engine/audio/SampleReader.h"
#include "engine/audio/SoundFile.h"
#include "engine/video/SoundTimeline.h"

#include <glm/glm.hpp>

#include <condition_variable>
#include <deque>
#include <mutex>
#include <optional>
#include <string>
#include <thread>

struct VideoInfo {
    glm::ivec2 size {0};
    double length = 0;     // in seconds
    double frameRate = 25; // on the average
};

// Opens and decodes a video on a thread of its own, a little ahead of what is seen and heard.
//
// The clock of a video is its sound. Where there is none, there is silence, so that both always have the
// same length. Each seek has a number; the clock that follows it begins at the time that was sought, and
// goes on and on while the video loops.
class VideoDecoder {
public:
    explicit VideoDecoder(std::string source, double startSeconds = 0);
    ~VideoDecoder();

    void Stop(); // for good

    // None until the first picture is there.
    std::optional<VideoInfo> info() const;
    // Why there is nothing more; empty if all is well.
    std::string error() const;

    void SetLooping(bool isLooping);

    // Returns the number of this seek. Number 0 is the one with which the decoder begins.
    int SeekTo(double seconds);
    static std::unique_ptr<SampleReader> NewSoundReader(std::shared_ptr<VideoDecoder> decoder, int seek);

    // The picture to be seen at that time after the seek; none if it still is the one before.
    Libav<AVFrame> TakePicture(int seek, double time, Blocking blocking);

    // If the video has begun anew by then: when.
    std::optional<double> TakeNewLoop(double time);

private:
    class SoundReader;

    struct Seek {
        int seek = 0;
        double seconds = 0;
    };
    struct Picture {
        Libav<AVFrame> frame;
        double time = 0;
        bool isFirstAfterSeek = false;
    };

    // The thread's side.
    void Work();
    void Open();
    void OpenInput();
    bool WaitForWork();
    bool HasWork() const;
    bool SeekIfAsked();
    void GoTo(double seconds);
    void Decode(AVStream* stream, AVCodecContext* decoder, const AVPacket* packet);
    void TakeDecodedPicture();
    void TakeDecodedSound();
    void DropPadding(std::vector<float>& samples) const;
    void AddPicture(Picture picture);
    void AddSilenceUntil(double time);
    void AddSound();
    void EndLoop();
    double TimeAfterSeek(const AVStream& stream) const;

    SampleReader::Part ReadSound(int seek, float* samples, std::size_t count, Blocking blocking);

    const std::string source_;

    // Belong to the thread.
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

    // Belong to both sides.
    mutable std::mutex mutex_;
    std::condition_variable changed_;
    std::optional<VideoInfo> info_;
    std::string error_;
    std::optional<Seek> wantedSeek_;
    int seek_ = 0;
    int lastSeek_ = 0; // that was asked for
    bool hasFirstPicture_ = false;
    bool hasEnded_ = false;
    bool isLooping_ = false;
    std::atomic<bool> isStopping_ = false;
    std::deque<Picture> pictures_;
    std::deque<float> sound_;
    std::deque<double> newLoops_;
    std::thread thread_;
};
