#pragma once

#include "engine/camera/CameraDevice.h"
#include "engine/render/Image.h"

// Shows what a test holds before it.
class TestCamera : public CameraDevice {
public:
    std::string name() const override { return "Test camera"; }

    // Delivered at once if the camera is running.
    void Show(Image image);

    using CameraDevice::Report; // what a real one might run into

protected:
    void Open() override { Report(CameraState::Running); }
    void Close() override {}
};
