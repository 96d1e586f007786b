#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/core/DateTime.h"
#include "foundation/analytics/RecordingEvents.h"

#include <string>

struct UploadRequest {
    std::string id; // the file's name
    std::string fullLocalFilePath;
    std::string remoteFilename; // at the backend
    DateTime creationDate;      // the oldest one goes first
};

// A file on its way to the backend. It may be started again when it has failed.
class UploadTask {
public:
    using State = Analytics::UploadState;

    explicit UploadTask(UploadRequest request) : uploadRequest(std::move(request)) {}
    virtual ~UploadTask() = default;

    const UploadRequest uploadRequest;
    ReactiveProperty<State> state {State::Pending};
    std::string failedReason;

    const std::string& id() const { return uploadRequest.id; }
    std::string Text() const; // for the log

    void Start();
    void Cancel(); // for good

protected:
    virtual void Upload() = 0; // sets the state when it has ended
    virtual void CancelUpload() = 0;

    void Fail(const std::string& reason);
};
