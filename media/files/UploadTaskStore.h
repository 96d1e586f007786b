#pragma once

#include "engine/async/Lifetime.h"
#include "engine/async/Task.h"
#include "foundation/common/AsyncMessageBroker.h"
#include "media/files/UploadTask.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

// The tasks of the upload queue. Each stays here until it has succeeded.
class UploadTaskStore {
public:
    using TaskRef = std::shared_ptr<UploadTask>;

    // In the frame after a task was added, and after each change of its state.
    AsyncMessageBroker<TaskRef> onTaskChanged;

    void Add(const TaskRef& task); // unless one with its id is there
    bool ContainsTask(const std::string& id) const { return tasksById_.contains(id); }
    void Remove(const std::string& id) { tasksById_.erase(id); }

    // Those among the oldest that wait. One that is under way keeps its place, so that no more ever run.
    std::vector<TaskRef> GetUploadTasksToProcess(std::size_t count) const;

    operator const CancellationToken&() const { return lifetime_; }

private:
    struct Entry {
        TaskRef task;
        Lifetime subscription;
    };

    Task<void> Announce(TaskRef task, UploadTask::State state);

    std::map<std::string, Entry> tasksById_;
    Lifetime lifetime_;
};
