#pragma once

#include "engine/camera/CameraDevice.h"
#include "engine/camera/virtualplayer/VirtualPlayer.h"

#include <deque>

// Who stands before the virtual camera: `World::Current().services.Get<VirtualPlayers>()`. At first one
// player, in the middle.
class VirtualPlayers {
public:
    VirtualPlayers() { SetCount(1); }

    int count() const { return int(players_.size()); }
    void SetCount(int count); // new players: one in the middle, or two side by side; nobody is possible, too

    // Their commands: Reach, Squat, Jump, StepTo, Dribble ...
    virtualplayer::VirtualPlayer& operator[](int index) { return players_.at(std::size_t(index)); }

private:
    std::deque<virtualplayer::VirtualPlayer> players_;
};

enum class PlayerGuide {
    Commands,
    Pointer, // the first player reaches for the mouse, as in a mirror, and jumps at a right click
};

// Takes pictures of the virtual players, 30 a second. They move with real time and are drawn on a worker. In
// a test, where the frames make the time, each picture is there in the frame in which it is due.
class VirtualCamera final : public CameraDevice {
public:
    explicit VirtualCamera(glm::ivec2 pictureSize = {1280, 720}, PlayerGuide guide = PlayerGuide::Commands);
    ~VirtualCamera() override { Stop(); }

    std::string name() const override { return "Virtual players"; }
    PlayerGuide guide() const { return guide_; }

protected:
    void Open() override;
    void Close() override;

private:
    class Studio;

    void OnFrame();
    void FollowPointer(virtualplayer::VirtualPlayer& player);

    PlayerGuide guide_;
    glm::vec2 pointer_ {0};
    double pointerSeconds_ = 0; // when it last moved
    double lastPictureSeconds_ = 0;
    std::shared_ptr<Studio> studio_;
    Lifetime frames_;
};
