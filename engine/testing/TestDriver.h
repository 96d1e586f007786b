#pragma once

#include "engine/camera/CameraMode.h"
#include "engine/camera/DriverCalls.h"

#include <linux/videodev2.h>
#include <poll.h>

#include <atomic>
#include <cerrno>
#include <condition_variable>
#include <cstdint>
#include <cstring>
#include <deque>
#include <memory>
#include <mutex>
#include <vector>

// Plays the system's driver of one camera, whose pictures are all alike. It may be unplugged, used by others
// or out of order meanwhile.
class TestDriver : public DriverCalls {
public:
    TestDriver(std::vector<CameraMode> modes, std::vector<std::uint8_t> pictureBytes)
        : modes_(std::move(modes)), pictureBytes_(std::move(pictureBytes)) {}

    void Plug(int number) { // -1 pulls it out
        std::lock_guard lock(mutex_);
        number_ = number;
        ++opened_;
    }

    void SetUsedByOthers(bool isUsed) {
        std::lock_guard lock(mutex_);
        isUsedByOthers_ = isUsed;
    }

    void SetForbidden(bool isForbidden) {
        std::lock_guard lock(mutex_);
        isForbidden_ = isForbidden;
    }

    void SetBroken(bool isBroken) { // it starts no more
        std::lock_guard lock(mutex_);
        isBroken_ = isBroken;
    }

    void SetHanging(bool isHanging) { // in the call that starts it
        std::lock_guard lock(mutex_);
        isHanging_ = isHanging;
        hangingEnded_.notify_all();
    }

    bool needsMoreSoftware = false;                // for its pictures
    mutable std::atomic<int> exposurePriority = 1; // a setting that the camera keeps

    int startCount() const { // how often somebody has begun to take pictures
        std::lock_guard lock(mutex_);
        return startCount_;
    }

    int waitingBufferCount() const { // that can be filled
        std::lock_guard lock(mutex_);
        return int(waiting_.size());
    }

    std::vector<std::filesystem::path> ListDevices() const override {
        std::lock_guard lock(mutex_);
        if (number_ < 0)
            return {};
        return {"/dev/video" + std::to_string(number_)};
    }

    int Open(const std::filesystem::path&) const override {
        std::lock_guard lock(mutex_);
        if (isForbidden_)
            return Fail(EACCES);
        return number_ < 0 ? Fail(ENOENT) : 1000 + opened_;
    }

    int Control(int descriptor, unsigned long request, void* argument) const override {
        std::unique_lock lock(mutex_);
        if (number_ < 0 || descriptor != 1000 + opened_)
            return Fail(ENODEV);
        switch (request) {
        case VIDIOC_QUERYCAP: {
            auto& abilities = *static_cast<v4l2_capability*>(argument);
            abilities.capabilities = V4L2_CAP_VIDEO_CAPTURE | V4L2_CAP_STREAMING;
            if (needsMoreSoftware)
                abilities.capabilities |= V4L2_CAP_IO_MC;
            std::strcpy(reinterpret_cast<char*>(abilities.card), "Camera of a test");
            return 0;
        }
        case VIDIOC_ENUM_FRAMESIZES: {
            auto& entry = *static_cast<v4l2_frmsizeenum*>(argument);
            std::uint32_t index = entry.index;
            for (const CameraMode& mode : modes_)
                if (mode.pixelFormat == entry.pixel_format && index-- == 0) {
                    entry.type = V4L2_FRMSIZE_TYPE_DISCRETE;
                    entry.discrete = {std::uint32_t(mode.size.x), std::uint32_t(mode.size.y)};
                    return 0;
                }
            return Fail(EINVAL);
        }
        case VIDIOC_S_FMT: {
            if (isUsedByOthers_)
                return Fail(EBUSY);
            v4l2_pix_format& pixels = static_cast<v4l2_format*>(argument)->fmt.pix;
            pixels.bytesperline = pixels.width * (pixels.pixelformat == V4L2_PIX_FMT_YUYV ? 2 : 1);
            return 0;
        }
        case VIDIOC_REQBUFS:
            waiting_.clear();
            firstMemory_ = memories_.size();
            memories_.insert(
                memories_.end(), static_cast<v4l2_requestbuffers*>(argument)->count, pictureBytes_);
            return 0;
        case VIDIOC_QUERYBUF: {
            auto& buffer = *static_cast<v4l2_buffer*>(argument);
            buffer.length = std::uint32_t(pictureBytes_.size());
            buffer.m.offset = std::uint32_t(firstMemory_ + buffer.index);
            return 0;
        }
        case VIDIOC_QBUF:
            waiting_.push_back(static_cast<v4l2_buffer*>(argument)->index);
            return 0;
        case VIDIOC_DQBUF: {
            if (waiting_.empty())
                return Fail(EAGAIN);
            auto& buffer = *static_cast<v4l2_buffer*>(argument);
            buffer.index = waiting_.front();
            buffer.bytesused = std::uint32_t(pictureBytes_.size());
            waiting_.pop_front();
            return 0;
        }
        case VIDIOC_STREAMON:
            ++startCount_;
            hangingEnded_.wait(lock, [this] { return !isHanging_; });
            return isBroken_ ? Fail(EPIPE) : 0;
        case VIDIOC_STREAMOFF:
            return 0;
        case VIDIOC_G_CTRL:
        case VIDIOC_S_CTRL: {
            auto& control = *static_cast<v4l2_control*>(argument);
            if (control.id != V4L2_CID_EXPOSURE_AUTO_PRIORITY)
                return Fail(EINVAL);
            if (request == VIDIOC_S_CTRL)
                exposurePriority = control.value;
            control.value = exposurePriority;
            return 0;
        }
        default:
            return Fail(ENOTTY);
        }
    }

    void* Map(int, std::size_t, std::size_t offset) const override {
        std::lock_guard lock(mutex_);
        return memories_.at(offset).data();
    }

    void Unmap(void*, std::size_t) const override {}
    void Close(int) const override {}

    void Wait(int, int wakeUp, int) const override {
        pollfd descriptor {wakeUp, POLLIN, 0};
        poll(&descriptor, 1, 5); // a picture every 5 ms
    }

private:
    static int Fail(int error) {
        errno = error;
        return -1;
    }

    std::vector<CameraMode> modes_;
    std::vector<std::uint8_t> pictureBytes_;

    mutable std::mutex mutex_;
    int number_ = 0;
    int opened_ = 0; // times it was plugged in: an old descriptor is worth nothing
    bool isUsedByOthers_ = false;
    bool isForbidden_ = false;
    bool isBroken_ = false;
    bool isHanging_ = false;
    mutable std::condition_variable hangingEnded_;
    mutable std::deque<std::vector<std::uint8_t>> memories_; // old ones stay, as long as pictures lie there
    mutable std::size_t firstMemory_ = 0;
    mutable std::deque<std::uint32_t> waiting_;
    mutable int startCount_ = 0;
};

// Several cameras, which are plugged in as 0, 1 and so on.
class TestDrivers : public DriverCalls {
public:
    explicit TestDrivers(std::vector<std::shared_ptr<TestDriver>> cameras) : cameras_(std::move(cameras)) {
        for (std::size_t i = 0; i < cameras_.size(); ++i)
            cameras_[i]->Plug(int(i));
    }

    std::vector<std::filesystem::path> ListDevices() const override {
        std::vector<std::filesystem::path> devices;
        for (const auto& camera : cameras_)
            for (std::filesystem::path& device : camera->ListDevices())
                devices.push_back(std::move(device));
        return devices;
    }

    int Open(const std::filesystem::path& device) const override {
        for (std::size_t i = 0; i < cameras_.size(); ++i)
            if (cameras_[i]->ListDevices() == std::vector {device}) {
                const int descriptor = cameras_[i]->Open(device);
                return descriptor < 0 ? descriptor : int(i) * perCamera + descriptor;
            }
        errno = ENOENT;
        return -1;
    }

    int Control(int descriptor, unsigned long request, void* argument) const override {
        return Of(descriptor).Control(descriptor % perCamera, request, argument);
    }
    void* Map(int descriptor, std::size_t length, std::size_t offset) const override {
        return Of(descriptor).Map(descriptor % perCamera, length, offset);
    }
    void Unmap(void*, std::size_t) const override {}
    void Close(int) const override {}
    void Wait(int descriptor, int wakeUp, int milliseconds) const override {
        Of(descriptor).Wait(descriptor % perCamera, wakeUp, milliseconds);
    }

private:
    static constexpr int perCamera = 10'000; // descriptors

    const TestDriver& Of(int descriptor) const { return *cameras_.at(std::size_t(descriptor / perCamera)); }

    std::vector<std::shared_ptr<TestDriver>> cameras_;
};
