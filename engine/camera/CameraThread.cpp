#include "engine/camera/CameraThread.h"

#include "engine/core/Log.h"

#include <poll.h>
#include <sys/eventfd.h>
#include <unistd.h>

CameraThread::CameraThread(std::function<void(const CameraThread&)> work)
    : wakeUp_(eventfd(0, EFD_CLOEXEC)),
      thread_([this, work = std::move(work)] { RunGuarded([&] { work(*this); }); }) {}

CameraThread::~CameraThread() {
    isStopping_ = true;
    eventfd_write(wakeUp_, 1);
    thread_.join();
    close(wakeUp_);
}

std::shared_future<void> CameraThread::EndLater(std::unique_ptr<CameraThread> thread) {
    std::packaged_task<void()> end([thread = std::move(thread)]() mutable { thread = nullptr; });
    const std::shared_future<void> hasEnded = end.get_future();
    std::thread(std::move(end)).detach();
    return hasEnded;
}

void CameraThread::Wait(std::chrono::nanoseconds time) const {
    if (time <= std::chrono::nanoseconds(0))
        return;
    const auto seconds = std::chrono::duration_cast<std::chrono::seconds>(time);
    const timespec limit {seconds.count(), long((time - seconds).count())};
    pollfd descriptor {wakeUp_, POLLIN, 0};
    ppoll(&descriptor, 1, &limit, nullptr);
}
