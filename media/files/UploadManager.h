#pragma once

#include "media/files/UploadTaskStore.h"

// Sends files to the backend in the background, three at a time, the oldest first, and only over a network
// that doesn't cost by the byte. What fails is tried again every minute. For the main thread.
class UploadManager {
public:
    static UploadManager& instance();

    UploadManager();

    AsyncMessageBroker<std::shared_ptr<UploadTask>>& onTaskChanged() {
        return uploadTaskStore_.onTaskChanged;
    }

    void AddUploadTasks(const std::vector<std::shared_ptr<UploadTask>>& uploadTasks);
    bool ContainsTask(const std::string& id) const { return uploadTaskStore_.ContainsTask(id); }
    Task<void> StartUploadTasks(); // ends when they have begun

    operator const CancellationToken&() const { return lifetime_; }

private:
    Task<void> StartEveryMinute();
    void HandleChange(const UploadTask& task);

    UploadTaskStore uploadTaskStore_;
    Lifetime lifetime_;
};
