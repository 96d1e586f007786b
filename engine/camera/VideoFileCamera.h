#pragma once

#include "engine/camera/CameraDevice.h"
#include "engine/camera/CameraThread.h"

#include <filesystem>

// Shows a video again and again, as if it happened before a camera. One of an unusual shape is filled up
// to 16:9, 4:3 or 9:16.
class VideoFileCamera final : public CameraDevice {
public:
    // Throws if it is no video.
    explicit VideoFileCamera(std::filesystem::path file);
    ~VideoFileCamera() override { Stop(); }

    std::string name() const override { return file_.filename(); }
    const std::filesystem::path& file() const { return file_; }

protected:
    void Open() override;
    void Close() override { thread_ = nullptr; }

private:
    void ShowOnce(const CameraThread& thread);

    std::filesystem::path file_;
    std::unique_ptr<CameraThread> thread_;
};
