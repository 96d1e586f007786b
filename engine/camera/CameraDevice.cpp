#include "engine/camera/CameraDevice.h"

#include "engine/core/Threads.h"

void CameraDevice::Start() {
    if (mailbox_)
        return;
    mailbox_ = std::make_shared<Mailbox>();
    mailbox_->device = this;
    state.Set(CameraState::Starting);
    Open();
}

void CameraDevice::Stop() {
    if (!mailbox_)
        return;
    Close();
    mailbox_ = nullptr;
    state.Set(CameraState::Stopped);
}

void CameraDevice::Deliver(std::shared_ptr<const CameraPicture> picture) {
    {
        std::lock_guard lock(mailbox_->mutex);
        std::swap(mailbox_->newest, picture);
    }
    if (picture) // the one before is still on its way, and gives its place to this one
        return;
    RunOnMainThread([weakMailbox = std::weak_ptr(mailbox_)] {
        const std::shared_ptr<Mailbox> mailbox = weakMailbox.lock();
        if (!mailbox) // stopped meanwhile
            return;
        std::unique_lock lock(mailbox->mutex);
        const std::shared_ptr<const CameraPicture> newest = std::move(mailbox->newest);
        lock.unlock();
        mailbox->device->pictureTaken.Raise(newest);
    });
}

void CameraDevice::Report(CameraState newState) {
    RunOnMainThread([weakMailbox = std::weak_ptr(mailbox_), newState] {
        const std::shared_ptr<Mailbox> mailbox = weakMailbox.lock();
        if (mailbox && mailbox->device->state.value() != newState)
            mailbox->device->state.Set(newState);
    });
}
