#pragma once

#include "engine/async/Lifetime.h"
#include "engine/async/Task.h"
#include "foundation/AsyncMessageBroker.h"
#include "media/files/UploadTask.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

// Sends files to the backend in the background, three at a time, the oldest first, and only over a network
// that doesn't cost by the byte. What fails is tried again every minute. For the main thread.
class UploadManager {
public:
    using UploadTaskRef = std::shared_ptr<UploadTask>;

    static UploadManager& instance();

    UploadManager();

    // In the frame after each change of a task's state.
    AsyncMessageBroker<UploadTaskRef> onTaskChanged;

    void AddUploadTasks(const std::vector<UploadTaskRef>& uploadTasks); // known ones are left out
    bool ContainsTask(const std::string& id) const;
    void StartUploadTasks();

    operator const CancellationToken&() const { return lifetime_; }

private:
    struct Entry {
        UploadTaskRef task;
        Lifetime subscription;
    };

    Task<void> StartEveryMinute();
    void Add(const UploadTaskRef& task);
    std::vector<UploadTaskRef> GetUploadTasksToProcess(std::size_t count) const;
    Task<void> Announce(UploadTaskRef task, UploadTask::State state);
    void HandleChange(const UploadTaskRef& task);

    std::map<std::string, Entry> tasksById_; // until they have succeeded
    Lifetime lifetime_;
};
