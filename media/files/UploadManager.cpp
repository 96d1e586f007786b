/*
 * Runs the upload queue: tasks are put into the store, picked from it by age and started, and the
 * announced changes of their state come back to HandleChange. A success removes the task and
 * starts the next ones, while a failed task stays in the store until the queue is started again.
 * That happens when tasks are added, when one succeeds, and a minute after the last round.
 */
#include "media/files/UploadManager.h"

#include "engine/core/World.h"
#include "engine/device/Device.h"
#include "foundation/Logger.h"
#include "foundation/analytics/RecordingEvents.h"

#include <fmt/format.h>

using State = UploadTask::State;

UploadManager& UploadManager::instance() { return World::Current().services.Get<UploadManager>(); }

UploadManager::UploadManager() {
    onTaskChanged().Subscribe(
        *this, [this](const std::shared_ptr<UploadTask>& task) { HandleChange(*task); });
    Forget(StartEveryMinute());
}

Task<void> UploadManager::StartEveryMinute() {
    while (true) {
        co_await Delay(60);
        co_await StartUploadTasks();
    }
}

void UploadManager::AddUploadTasks(const std::vector<std::shared_ptr<UploadTask>>& uploadTasks) {
    for (const std::shared_ptr<UploadTask>& task : uploadTasks)
        uploadTaskStore_.Add(task);
    Forget(StartUploadTasks());
}

Task<void> UploadManager::StartUploadTasks() {
    co_await NextFrame(); // new tasks are announced before they begin
    if (ThisDevice().state.value().network != NetworkKind::Local) {
        Logger::Log("Device is not on Wifi network. Not uploading.");
        co_return;
    }
    static constexpr std::size_t concurrency = 3;
    // Tasks already uploading count towards the three, so fewer or none may come back while
    // earlier ones run.
    const std::vector<std::shared_ptr<UploadTask>> tasks =
        uploadTaskStore_.GetUploadTasksToProcess(concurrency);
    if (tasks.empty())
        Logger::Log("No UploadTask to process.");
    Logger::Log(fmt::format("Starting {} UploadTasks ...", tasks.size()));
    for (const std::shared_ptr<UploadTask>& task : tasks)
        task->Start();
}

void UploadManager::HandleChange(const UploadTask& task) {
    Logger::Log(fmt::format("Task State changed: {}", task.Text()));
    if (task.state.value() == State::Failed) {
        Logger::LogError(fmt::format(
            "Failed to upload video {}. Schedule for retry.", task.uploadRequest.fullLocalFilePath));
        Analytics::FailedUploadTask(task.id(), task.failedReason);
    }
    if (task.state.value() == State::Succeeded) {
        // Without the removal the finished task would keep its place among the oldest three.
        uploadTaskStore_.Remove(task.id());
        Forget(StartUploadTasks());
    }
}
