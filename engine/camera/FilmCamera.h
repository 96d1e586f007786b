#pragma once

#include "engine/camera/CameraDevice.h"
#include "engine/camera/CameraThread.h"

#include <filesystem>

// Shows a film again and again, as if it happened before a camera.
class FilmCamera final : public CameraDevice {
public:
    // Throws if it is no film.
    explicit FilmCamera(std::filesystem::path file);
    ~FilmCamera() override { Stop(); }

    std::string name() const override { return file_.filename(); }

protected:
    void Open() override;
    void Close() override { thread_ = nullptr; }

private:
    void ShowOnce(const CameraThread& thread);

    std::filesystem::path file_;
    std::unique_ptr<CameraThread> thread_;
};
