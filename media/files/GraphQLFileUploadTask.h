/*
 * An upload task whose Lifetime doubles as its cancellation token: CancelUpload ends it, which
 * Upload and the running request get to see.
 */
#pragma once

#include "engine/async/Lifetime.h"
#include "engine/async/Task.h"
#include "media/files/UploadTask.h"

class GraphQLFileUploadTask : public UploadTask {
public:
    using UploadTask::UploadTask;

    operator const CancellationToken&() const { return uploads_; }

protected:
    void Upload() override;
    void CancelUpload() override { uploads_.End(); }

private:
    Task<void> Send();

    Lifetime uploads_;
};
