#pragma once

#include "engine/audio/Libav.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// In one line, with the name.
void LogUnplayable(const std::string& file, const std::exception& error);

// Turns whatever a decoder gives into interleaved stereo at the mixer's rate.
class StereoConverter {
public:
    // Adds to the samples; without a frame, what is still held back.
    void Convert(const AVFrame* frame, std::vector<float>& samples);

private:
    void Begin(const AVFrame& frame);

    struct Kind {
        int format = 0;
        int sampleRate = 0;
        int channelCount = 0;

        bool operator==(const Kind&) const = default;
    };
    static Kind KindOf(const AVFrame& frame) {
        return {frame.format, frame.sample_rate, frame.ch_layout.nb_channels};
    }

    Libav<SwrContext> resampler_;
    Kind kind_; // for which it was made
};

// Reads the sound of a file from beginning to end, and then again.
class SoundFile {
public:
    explicit SoundFile(const std::string& file);

    double length() const { return input_.length(); } // in seconds

    // The next part, as it comes; empty at the end. After that, the beginning comes again.
    std::vector<float> Read();

    // What is read next begins exactly with that sample.
    void Seek(std::int64_t sampleNumber);

private:
    bool DecodeFrame();
    void TakeFrame(std::vector<float>& samples);

    MediaInput input_;
    AVStream* stream_;
    Libav<AVCodecContext> decoder_;
    Libav<AVPacket> packet_;
    Libav<AVFrame> frame_;
    StereoConverter converter_;
    std::optional<std::int64_t> position_; // of the decoder; not known after a jump
    std::int64_t start_ = 0;               // what comes before it is not wanted
    bool hasEnded_ = false;
};
