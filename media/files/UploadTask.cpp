/*
 * Moves an upload through its states, with the transfer itself left to the subclass: Start acts on
 * a waiting or failed task, Cancel on a waiting or running one, and otherwise both do nothing.
 */
#include "media/files/UploadTask.h"

#include "engine/core/Names.h"
#include "engine/core/TypeNameOf.h"
#include "engine/storage/JsonRecord.h"
#include "foundation/Logger.h"

#include <fmt/format.h>

std::string UploadTask::Text() const {
    return fmt::format("{}: State = {}, Request = UploadRequest: {}", TypeNameOf(*this),
        NameOf(state.value()), WriteJson(ToJson(uploadRequest)));
}

void UploadTask::Start() {
    if (state.value() != State::Pending && state.value() != State::Failed)
        return;
    Logger::Log(fmt::format("Starting {}", Text()));
    // Set before Upload, which may set the final state before it returns.
    state.Set(State::Uploading);
    Upload();
}

void UploadTask::Cancel() {
    const State before = state.value();
    if (before != State::Pending && before != State::Uploading)
        return;
    if (before == State::Uploading)
        Logger::Log(fmt::format("Cancelling {}", Text()));
    // The reason comes before the state, so that whoever reacts to Failed can read it.
    failedReason = "Cancelled";
    state.Set(State::Failed);
    if (before == State::Uploading)
        CancelUpload();
}

void UploadTask::Fail(const std::string& reason) {
    Logger::LogError(fmt::format("Task failed: {}. Task = {}.", reason, Text()));
    failedReason = reason;
    state.Set(State::Failed);
}
