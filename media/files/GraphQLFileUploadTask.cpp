/*
 * Sends one file to the backend and turns the outcome into the task's state. Exceptions end in
 * Fail, so Upload can let Send run without waiting for it.
 */
#include "media/files/GraphQLFileUploadTask.h"

#include "backend/ParseGraphQLManager.h"

void GraphQLFileUploadTask::Upload() {
    // A task that was cancelled before its turn fails here without sending anything.
    if (CancellationToken(uploads_).HasEnded())
        Fail("Cancelled");
    else
        Forget(Send());
}

Task<void> GraphQLFileUploadTask::Send() {
    try {
        co_await ParseGraphQLManager::instance().UploadFile(
            uploadRequest.fullLocalFilePath, uploadRequest.remoteFilename, uploads_);
        state.Set(State::Succeeded);
    } catch (const std::exception& error) {
        Fail(error.what());
    }
}
