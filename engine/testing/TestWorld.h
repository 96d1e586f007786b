#pragma once

#include "engine/core/DataFolder.h"
#include "engine/core/Log.h"
#include "engine/core/RealTimeLimits.h"
#include "engine/core/SteadySeconds.h"
#include "engine/core/World.h"
#include "engine/testing/TestFolder.h"

#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>
#include <mutex>
#include <string>
#include <thread>

// Collects what is logged. A test fails if it leaves errors behind that it did not expect.
class LogRecorder {
public:
    LogRecorder()
        : previousSink_(ReplaceLogSink([this](LogLevel level, std::string_view text) {
              std::lock_guard lock(mutex_);
              (level == LogLevel::Error ? errors_ : lines_).emplace_back(text);
          })) {}
    ~LogRecorder() {
        ReplaceLogSink(previousSink_);
        EXPECT_EQ(errors_, std::vector<std::string>());
    }

    std::vector<std::string> TakeErrors() { return Take(errors_); }
    std::vector<std::string> TakeLines() { return Take(lines_); } // and warnings

private:
    std::vector<std::string> Take(std::vector<std::string>& texts) {
        std::lock_guard lock(mutex_);
        return std::exchange(texts, {});
    }

    std::mutex mutex_;
    std::vector<std::string> errors_;
    std::vector<std::string> lines_;
    LogSink previousSink_;
};

// When a test stops waiting for what never comes: after so many tries and so much time that neither a busy
// machine nor a process that was stopped for a while gets there.
class TestDeadline {
public:
    bool HasPassed() { return ++tries_ > 10'000 && SteadySeconds() > end_; }

private:
    int tries_ = 0;
    double end_ = SteadySeconds() + 90;
};

struct OwnDataFolder {
    TestFolder dataFolder;
};

// A world whose clocks only move when the test says so. What it stores goes with it.
class TestWorld : public LogRecorder, public OwnDataFolder, public World {
public:
    TestWorld() : World(ClockSource::Frames) {
        // What has failed once fails again. On a day with time: ZUMALO_SEED=2
        const char* seed = std::getenv("ZUMALO_SEED");
        random.Seed(seed ? std::atoi(seed) : 1);
        SetRealTimeLimits(false);
        SetDataFolder(dataFolder.path());
        setenv("LC_ALL", "C.UTF-8", true); // English texts, whatever the desktop speaks
    }

    // Runs frames without game time until workers have done their part. False if that takes too long.
    bool StepUntil(const std::function<bool()>& condition) {
        for (TestDeadline deadline; !condition() && !deadline.HasPassed();) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Step(0);
        }
        return condition();
    }
};
