#pragma once

#include "engine/audio/SampleReader.h"

#include <condition_variable>
#include <cstdint>
#include <deque>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

// Reads a long file while it plays, on a thread of its own, a second ahead.
class StreamReader : public SampleReader {
public:
    StreamReader(std::string file, std::int64_t firstSample);
    ~StreamReader() override;

    Part Read(float* samples, std::size_t count, Blocking blocking) override;

private:
    void Run();
    void ReadAhead();

    const std::string file_;
    const std::int64_t firstSample_;

    std::mutex mutex_;
    std::condition_variable changed_;
    std::deque<std::vector<float>> parts_; // an empty one is the end of a round
    std::size_t firstPartOffset_ = 0;
    std::size_t sampleCount_ = 0;
    bool isStopping_ = false;
    bool hasFinished_ = false; // early: the file is broken
    std::thread thread_;
};
