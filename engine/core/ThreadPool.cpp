#include "engine/core/ThreadPool.h"

#include "engine/core/Log.h"
#include "engine/core/Threads.h"
#include "engine/core/World.h"

#include <SDL_thread.h>

#include <algorithm>
#include <utility>

// Set where the program starts, before anything else runs.
static thread_local bool isMainThread = false;
static const bool mainThreadIsKnown = isMainThread = true;

bool IsMainThread() { return isMainThread; }

void RunOnMainThread(std::function<void()> call) {
    if (IsMainThread())
        call();
    else
        World::Current().threads->AddMainThreadCall(std::move(call));
}

void RunOnWorker(std::function<void()> call) { World::Current().threads->AddWorkerCall(std::move(call)); }

void WaitForWorkers() { World::Current().threads->WaitForWorkers(); }

void ThreadPool::AddMainThreadCall(std::function<void()> call) {
    std::lock_guard lock(mutex_);
    mainThreadCalls_.push_back(std::move(call));
}

void ThreadPool::AddWorkerCall(std::function<void()> call) {
    std::unique_lock lock(mutex_);
    if (isFinishing_ && workers_.empty()) { // services that tidy up at the end
        lock.unlock();
        RunGuarded(call);
        return;
    }
    if (workers_.empty())
        StartWorkers();
    workerCalls_.push_back(std::move(call));
    workerCallsChanged_.notify_one();
}

bool ThreadPool::RunMainThreadCalls() {
    std::vector<std::function<void()>> calls;
    {
        std::lock_guard lock(mutex_);
        calls.swap(mainThreadCalls_);
    }
    for (const std::function<void()>& call : calls)
        RunGuarded(call);
    return !calls.empty();
}

void ThreadPool::WaitForWorkers() {
    std::unique_lock lock(mutex_);
    workerCallDone_.wait(lock, [this] { return workerCalls_.empty() && busyWorkers_ == 0; });
}

void ThreadPool::Finish() {
    {
        std::lock_guard lock(mutex_);
        isFinishing_ = true;
        workerCallsChanged_.notify_all();
    }
    for (std::thread& worker : workers_)
        worker.join();
    {
        std::lock_guard lock(mutex_);
        workers_.clear();
    }
    while (RunMainThreadCalls()) {
    }
}

void ThreadPool::StartWorkers() {
    const unsigned count = std::max(2u, std::thread::hardware_concurrency());
    for (unsigned i = 0; i < count; ++i)
        workers_.emplace_back([this] {
            RunWorkerCalls();
            SDL_TLSCleanup(); // it keeps its last error for every thread
        });
}

void ThreadPool::RunWorkerCalls() {
    std::unique_lock lock(mutex_);
    while (true) {
        workerCallsChanged_.wait(lock, [this] { return isFinishing_ || !workerCalls_.empty(); });
        if (workerCalls_.empty())
            return;
        const std::function<void()> call = std::move(workerCalls_.front());
        workerCalls_.pop_front();
        ++busyWorkers_;
        lock.unlock();
        RunGuarded(call);
        lock.lock();
        --busyWorkers_;
        workerCallDone_.notify_all();
    }
}
