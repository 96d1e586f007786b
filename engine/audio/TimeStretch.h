#pragma once

#include "engine/audio/SampleReader.h"

#include <vector>

// Changes the tempo of samples but not their pitch, by waveform-similarity overlap-add (WSOLA): it cuts
// them into short pieces, leaves some out or repeats them, and cross-fades two pieces where their waves
// correlate best.
class TimeStretch {
public:
    // Fewer than asked for if the source has no more for now.
    std::size_t Read(float* samples, std::size_t count, double speed, const FetchSamples& fetch);

    // Fetched, but not yet played.
    double heldSamples() const;

private:
    bool MakePiece(double speed, const FetchSamples& fetch);
    bool FillInput(std::size_t count, const FetchSamples& fetch);
    std::size_t FindBestJoint() const;
    double Likeness(std::size_t index) const;

    std::vector<float> input_;
    std::vector<float> lastEnd_; // is blended into the beginning of the next piece
    double inputPosition_ = 0;   // what comes before it is no longer needed
    std::vector<float> piece_;
    std::size_t piecePosition_ = 0;
    double speed_ = 1;
};
