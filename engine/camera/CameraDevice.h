#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/camera/CameraPicture.h"

#include <mutex>
#include <string>

enum class CameraState {
    Stopped,
    Starting,
    Running,
    // It was started, but gives no pictures, and is tried again every second:
    Missing,    // unplugged, or never there
    Busy,       // another program has it
    Forbidden,  // this user may not open it
    Unsuitable, // no pictures of a usable shape, or something else is wrong with it
};

enum class CameraFacing { Players, Away };

// Something that takes pictures: a camera, a video or the virtual players. For the main thread; whatever
// takes time is done on threads of its own.
class CameraDevice {
public:
    virtual ~CameraDevice() = default; // every kind of device stops itself

    virtual std::string name() const = 0;
    virtual CameraFacing facing() const { return CameraFacing::Players; }
    virtual glm::vec2 fieldOfView() const { return {62, 37}; } // degrees, across and upright

    // Pictures come in the order in which they were taken, at the beginning of a frame. If the program is
    // slower than the camera, it gets the newest.
    Event<std::shared_ptr<const CameraPicture>> pictureTaken;

    // Other states than running tell the players what to do.
    ReactiveProperty<CameraState> state;
    bool IsRunning() const { return state.value() == CameraState::Running; }
    bool HasFailed() const { return state.value() > CameraState::Running; }

    bool isLastResort = false; // it gave no pictures: next time, others or a drawn player come first

    // Without a change they do nothing. A new start begins with a new picture.
    void Start();
    void Stop();

    // For a scene that ends. The next one often wants the same camera, and opening it may take a second: then
    // it stops a moment later, and only if nobody takes its pictures by that time.
    virtual void StopIfUnused() { Stop(); }

protected:
    CameraDevice() = default;

    virtual void Open() = 0; // returns at once
    virtual void Close() = 0;

    // Takes pictures and news to the main thread, from any other. It may outlive the device; what comes after
    // a stop is not delivered.
    class Mailbox : public std::enable_shared_from_this<Mailbox> {
    public:
        explicit Mailbox(CameraDevice* device) : device_(device) {}

        void Deliver(std::shared_ptr<const CameraPicture> picture);
        void Report(CameraState state);

    private:
        friend class CameraDevice;

        CameraDevice* device_; // for the main thread; none after a stop
        std::mutex mutex_;
        std::shared_ptr<const CameraPicture> newest_;
    };
    const std::shared_ptr<Mailbox>& mailbox() const { return mailbox_; }

private:
    std::shared_ptr<Mailbox> mailbox_;
};
