#include "engine/camera/CameraDevice.h"

#include "engine/core/Threads.h"

void CameraDevice::Start() {
    if (mailbox_)
        return;
    mailbox_ = std::make_shared<Mailbox>(this);
    state.Set(CameraState::Starting);
    Open();
}

void CameraDevice::Stop() {
    if (!mailbox_)
        return;
    mailbox_->device_ = nullptr;
    Close();
    mailbox_ = nullptr;
    state.Set(CameraState::Stopped);
}

void CameraDevice::Mailbox::Deliver(std::shared_ptr<const CameraPicture> picture) {
    {
        std::lock_guard lock(mutex_);
        std::swap(newest_, picture);
    }
    if (picture) // the one before is still on its way, and gives its place to this one
        return;
    RunOnMainThread([self = shared_from_this()] {
        std::unique_lock lock(self->mutex_);
        const std::shared_ptr<const CameraPicture> newest = std::move(self->newest_);
        lock.unlock();
        if (self->device_)
            self->device_->pictureTaken.Raise(newest);
    });
}

void CameraDevice::Mailbox::Report(CameraState state) {
    RunOnMainThread([self = shared_from_this(), state] {
        if (self->device_ && self->device_->state.value() != state)
            self->device_->state.Set(state);
    });
}
