#pragma once

#include <atomic>
#include <functional>
#include <future>
#include <memory>
#include <thread>

// The thread on which a camera works. Stopping wakes it up, whatever it waits for.
class CameraThread {
public:
    explicit CameraThread(std::function<void(const CameraThread&)> work);
    ~CameraThread(); // waits for its end

    // For work that may hang: returns at once, and the result tells when it has ended.
    static std::shared_future<void> EndLater(std::unique_ptr<CameraThread> thread);

    bool IsStopping() const { return isStopping_; }
    int wakeUp() const { return wakeUp_; } // can be read as soon as it has to stop
    void Wait(std::chrono::nanoseconds time) const;

private:
    std::atomic<bool> isStopping_ = false;
    int wakeUp_;
    std::thread thread_; // uses the others
};
