#pragma once

#include "engine/camera/CameraDevice.h"

#include <filesystem>
#include <memory>
#include <string>
#include <vector>

class DriverCalls;

// The cameras of the machine, in its order: `World::Current().services.Get<Cameras>()`.
class Cameras {
public:
    Cameras();

    std::shared_ptr<const DriverCalls> driverCalls; // a test has its own

    // What the person who starts the program wants instead of every camera there is: "virtual", a camera's
    // number or a video's file. Throws if there is no such thing.
    void Choose(const std::string& source);

    // What a test wants.
    void Replace(std::vector<std::shared_ptr<CameraDevice>> devices);

    // Looks anew, but a camera that is still there stays the same device. Where there is none, or only some
    // that gave no pictures, the virtual players stand in, and the log says so.
    std::vector<std::shared_ptr<CameraDevice>> Find();

    // Without those who stand in, and whether they work or not.
    const std::vector<std::shared_ptr<CameraDevice>>& FindPluggedIn();

    // Whether Find would see something else than the last time, since it was plugged in or out. Opens none.
    bool HaveChanged() const;

    bool isChosen() const { return isChosen_; }

    // For as long as anybody holds the result, the virtual players are the camera, unless another was chosen,
    // and they take no notice of mouse and keys.
    [[nodiscard]] std::shared_ptr<void> BeginDemo();
    bool isDemo() const { return !demo_.expired(); }

private:
    std::vector<std::shared_ptr<CameraDevice>> known_;
    std::vector<std::filesystem::path> pluggedIn_;
    bool isChosen_ = false;
    std::weak_ptr<void> demo_;
};

// Goes through the cameras that fit, in order.
class CameraQuery {
public:
    enum class Criterion { FacingPlayers, Any };

    explicit CameraQuery(Criterion criterion = Criterion::Any);

    std::size_t count() const { return devices_.size(); }
    std::size_t index() const { return index_; }
    const std::shared_ptr<CameraDevice>& operator[](std::size_t index) const { return devices_[index]; }

    std::shared_ptr<CameraDevice> current() const; // none if nothing was found
    void Advance();                                // after the last comes the first

private:
    std::vector<std::shared_ptr<CameraDevice>> devices_;
    std::size_t index_ = 0;
};
