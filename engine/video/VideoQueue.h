#pragma once

#include "engine/audio/Libav.h"
#include "engine/audio/SampleReader.h"

#include <glm/glm.hpp>

#include <condition_variable>
#include <deque>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

struct VideoInfo {
    glm::ivec2 size {0};
    double length = 0;     // in seconds
    double frameRate = 25; // on the average
};

// The pictures and the sound that a decoder has ready. Its thread fills the queue, players take from it on
// theirs, and this is all that the two share.
//
// Each seek has a number; the clock that follows it begins at the time that was sought, and goes on and on
// while the video loops.
class VideoQueue {
public:
    explicit VideoQueue(double startSeconds) : seekStart_(startSeconds) {}

    // ---- For players

    // None until the first picture is there.
    std::optional<VideoInfo> info() const;
    // Why there is nothing more; empty if all is well.
    std::string error() const;

    void Stop(); // for good
    void SetLooping(bool isLooping);

    // Returns the number of this seek. Number 0 is the one with which the decoder begins.
    int SeekTo(double seconds);

    // The picture to be seen at that time after the seek; none if it still is the one before.
    Libav<AVFrame> TakePicture(int seek, double time, Blocking blocking);
    SampleReader::Part TakeSound(int seek, float* samples, std::size_t count, Blocking blocking);

    // If the video has begun anew by then: when.
    std::optional<double> TakeNewLoop(double time);

    // ---- For the decoder

    bool IsStopping() const { return isStopping_; }
    bool WaitForWork(); // false when nothing is wanted any more

    // Where to go, if somebody wants that. Not before the last seek has shown its first picture: who drags a
    // slider wants to see something.
    std::optional<double> BeginSeek();

    void AddPicture(Libav<AVFrame> frame, double time, const VideoInfo& info);
    void AddSound(std::vector<float>& samples); // takes them out of there
    void EndLoop(double time);
    void Fail(const std::string& reason);

private:
    struct Seek {
        int number = 0;
        double seconds = 0;
    };
    struct Picture {
        Libav<AVFrame> frame;
        double time = 0;
        bool isFirstAfterSeek = false;
    };

    bool HasWork() const;
    bool CanSeek() const { return wantedSeek_ && (hasFirstPicture_ || hasEnded_); }

    mutable std::mutex mutex_;
    std::condition_variable changed_;
    std::optional<VideoInfo> info_;
    std::string error_;
    std::optional<Seek> wantedSeek_;
    int lastSeek_ = 0; // that was asked for
    int seek_ = 0;
    double seekStart_;
    bool hasFirstPicture_ = false;
    bool hasEnded_ = false;
    bool isLooping_ = false;
    std::atomic<bool> isStopping_ = false;
    std::deque<Picture> pictures_;
    std::deque<float> sound_;
    std::deque<double> newLoops_;
};
