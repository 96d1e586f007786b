#pragma once

#include "engine/camera/CameraDevice.h"
#include "engine/render/Image.h"

// Shows what a test holds before it.
class TestCamera : public CameraDevice {
public:
    ~TestCamera() override { Stop(); }

    std::string name() const override { return "Test camera"; }

    // Delivered at once if the camera is running.
    void Show(Image image);

    // What a real one might run into.
    void Report(CameraState newState) { mailbox()->Report(newState); }

protected:
    void Open() override { Report(CameraState::Running); }
    void Close() override {}
};
