#include "media/files/UploadManager.h"

#include "engine/core/World.h"
#include "engine/device/Device.h"
#include "foundation/Logger.h"
#include "foundation/analytics/RecordingEvents.h"

#include <algorithm>
#include <fmt/format.h>

using State = UploadTask::State;

UploadManager& UploadManager::instance() { return World::Current().services.Get<UploadManager>(); }

UploadManager::UploadManager() { Forget(StartEveryMinute()); }

Task<void> UploadManager::StartEveryMinute() {
    while (true) {
        co_await Delay(60);
        StartUploadTasks();
    }
}

bool UploadManager::ContainsTask(const std::string& id) const { return tasksById_.contains(id); }

void UploadManager::AddUploadTasks(const std::vector<std::shared_ptr<UploadTask>>& uploadTasks) {
    for (const std::shared_ptr<UploadTask>& task : uploadTasks) {
        const auto [entry, isNew] = tasksById_.try_emplace(task->id());
        if (!isNew)
            continue;
        entry->second.task = task;
        task->state.Subscribe(entry->second.subscription, WhileBusy::Wait,
            [this, id = task->id()](State state) { return Announce(id, state); });
    }
    StartUploadTasks();
}

// A task that is under way keeps its place among the oldest, so that no more than these ever run.
std::vector<std::shared_ptr<UploadTask>> UploadManager::GetUploadTasksToProcess(std::size_t count) const {
    std::vector<std::shared_ptr<UploadTask>> tasks;
    for (const auto& [id, entry] : tasksById_)
        tasks.push_back(entry.task);
    std::stable_sort(tasks.begin(), tasks.end(), [](const auto& left, const auto& right) {
        return left->uploadRequest.creationDate < right->uploadRequest.creationDate;
    });
    tasks.resize(std::min(tasks.size(), count));
    std::erase_if(tasks, [](const auto& task) {
        return task->state.value() == State::Uploading || task->state.value() == State::Succeeded;
    });
    return tasks;
}

void UploadManager::StartUploadTasks() {
    if (ThisDevice().state.value().network != NetworkKind::Local) {
        Logger::Log("Device is not on Wifi network. Not uploading.");
        return;
    }
    static constexpr std::size_t concurrency = 3;
    const std::vector<std::shared_ptr<UploadTask>> tasks = GetUploadTasksToProcess(concurrency);
    if (tasks.empty())
        Logger::Log("No UploadTask to process.");
    Logger::Log(fmt::format("Starting {} UploadTasks ...", tasks.size()));
    for (const std::shared_ptr<UploadTask>& task : tasks)
        task->Start();
}

Task<void> UploadManager::Announce(std::string id, State state) {
    co_await NextFrame();
    const std::shared_ptr<UploadTask> task = tasksById_.at(id).task;
    if (task->state.value() != state)
        co_return; // the next state is announced, too
    Logger::Log(fmt::format("Task State changed: {}", task->Text()));
    onTaskChanged.Publish(task);

    if (state == State::Failed) {
        Logger::LogError(fmt::format(
            "Failed to upload video {}. Schedule for retry.", task->uploadRequest.fullLocalFilePath));
        Analytics::FailedUploadTask(id, task->failedReason);
    }
    if (state == State::Succeeded) {
        tasksById_.erase(id);
        StartUploadTasks();
    }
}
