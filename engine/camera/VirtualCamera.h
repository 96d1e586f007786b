#pragma once

#include "engine/camera/CameraDevice.h"
#include "engine/camera/VirtualPlayers.h"

class ManualControl;

enum class PlayerGuide {
    Commands,
    Pointer, // mouse and keys, except in a demo: see Control.h
};

// Takes pictures of the virtual players. They move with real time and are drawn on a worker. In a test, where
// the frames make the time, each picture is there in the frame in which it is due.
class VirtualCamera final : public CameraDevice {
public:
    explicit VirtualCamera(glm::ivec2 pictureSize = {1280, 720}, PlayerGuide guide = PlayerGuide::Commands,
        double picturesPerSecond = 30);
    ~VirtualCamera() override;

    std::string name() const override { return "Virtual players"; }
    PlayerGuide guide() const; // at present

protected:
    void Open() override;
    void Close() override;

private:
    class Studio;

    void OnFrame();

    PlayerGuide guide_;
    double pictureSeconds_;
    std::unique_ptr<ManualControl> manualControl_;
    double lastPictureSeconds_ = 0;
    std::shared_ptr<Studio> studio_;
    Lifetime frames_;
};
