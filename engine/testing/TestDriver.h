#pragma once

#include "engine/camera/CameraMode.h"
#include "engine/camera/DriverCalls.h"

#include <linux/videodev2.h>
#include <poll.h>

#include <cerrno>
#include <cstdint>
#include <cstring>
#include <deque>
#include <mutex>
#include <vector>

// Plays the system's driver of one camera, whose pictures are all alike. It may be unplugged and used by
// others meanwhile.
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
        std::lock_guard lock(mutex_);
        if (number_ < 0 || descriptor != 1000 + opened_)
            return Fail(ENODEV);
        switch (request) {
        case VIDIOC_QUERYCAP: {
            auto& abilities = *static_cast<v4l2_capability*>(argument);
            abilities.capabilities = V4L2_CAP_VIDEO_CAPTURE | V4L2_CAP_STREAMING;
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
            return 0;
        case VIDIOC_STREAMOFF:
            return 0;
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
    mutable std::deque<std::vector<std::uint8_t>> memories_; // old ones stay, as long as pictures lie there
    mutable std::size_t firstMemory_ = 0;
    mutable std::deque<std::uint32_t> waiting_;
    mutable int startCount_ = 0;
};
