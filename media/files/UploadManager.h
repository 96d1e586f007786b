#pragma once

#include "engine/async/Lifetime.h"
#include "engine/async/Task.h"
#include "foundation/common/AsyncMessageBroker.h"
#include "media/files/UploadTask.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

// Sends files to the backend in the background, three at a time, the oldest first, and only over a network
// that doesn't cost by the byte. What fails is tried again every minute. For the main thread.
class UploadManager {
public:
    static UploadManager& instance();

    UploadManager();

    // In the frame after each change of a task's state.
    AsyncMessageBroker<std::shared_ptr<UploadTask>> onTaskChanged;

    void AddUploadTasks(
        const std::vector<std::shared_ptr<UploadTask>>& uploadTasks); // known ones are left out
    bool ContainsTask(const std::string& id) const;
    void StartUploadTasks();

    operator const CancellationToken&() const { return lifetime_; }

private:
    struct Entry {
        std::shared_ptr<UploadTask> task;
        Lifetime subscription;
    };

    Task<void> StartEveryMinute();
    std::vector<std::shared_ptr<UploadTask>> GetUploadTasksToProcess(std::size_t count) const;
    Task<void> Announce(std::string id, UploadTask::State state);

    std::map<std::string, Entry> tasksById_; // until they have succeeded
    Lifetime lifetime_;
};
