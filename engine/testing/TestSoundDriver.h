#pragma once

#include "engine/audio/SoundDevices.h"
#include "engine/core/SteadySeconds.h"
#include "engine/core/Threads.h"

#include <gtest/gtest.h>

#include <map>
#include <stdexcept>
#include <thread>

// Plays a sound server that can be stopped, and hang, and the devices of its machine. They only ask for
// samples or bring some when the test says so.
class TestSoundDriver : public SoundDriver {
public:
    static TestSoundDriver& Install() {
        auto driver = std::make_unique<TestSoundDriver>();
        TestSoundDriver& installed = *driver;
        SoundDevices::Current().SetDriver(std::move(driver));
        return installed;
    }

    std::atomic<bool> isHanging = false;
    std::atomic<bool> isMicrophonePlugged = true;

    void StartServer() { isServerRunning_ = true; }
    void StopServer() {
        std::lock_guard lock(mutex_);
        isServerRunning_ = isConnected_ = false;
        for (auto& [number, device] : devices_)
            device.hasFailed = true;
    }

    // What the device leaves of these samples: the next ones for the loudspeakers. Nothing changes unless it
    // is open.
    std::vector<float> Exchange(
        SoundDirection direction, std::vector<float> samples, double secondsUntilHeard = 0) {
        std::lock_guard lock(mutex_);
        for (const auto& [number, device] : devices_)
            if (device.direction == direction && !device.hasFailed)
                device.handler(samples, SteadySeconds() + secondsUntilHeard);
        return samples;
    }

    void Connect() override {
        Hang();
        std::lock_guard lock(mutex_);
        EXPECT_TRUE(devices_.empty());
        isConnected_ = isServerRunning_.load();
    }

    int Open(SoundDirection direction, Handler handler) override {
        Hang();
        std::lock_guard lock(mutex_);
        if (!isConnected_)
            throw std::runtime_error("the server is not running");
        devices_[++lastDevice_] = {direction, std::move(handler)};
        return lastDevice_;
    }

    void Close(int device) override {
        Hang();
        std::lock_guard lock(mutex_);
        devices_.erase(device);
    }

    bool HasFailed(int device) const override {
        std::lock_guard lock(mutex_);
        return devices_.at(device).hasFailed;
    }

    bool HasMicrophone() const override {
        std::lock_guard lock(mutex_);
        return isConnected_ && isMicrophonePlugged;
    }

private:
    struct Device {
        SoundDirection direction;
        Handler handler;
        bool hasFailed = false;
    };

    void Hang() const {
        EXPECT_FALSE(IsMainThread());
        while (isHanging)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }

    mutable std::recursive_mutex mutex_; // a handler may ask for the microphone
    std::atomic<bool> isServerRunning_ = true;
    bool isConnected_ = false;
    std::map<int, Device> devices_;
    int lastDevice_ = 0;
};
