/*
 * Builds the command with which a ServerProcess runs the backend, and checks with a health request
 * that it answers.
 */
#include "backend/OwnBackend.h"

#include "engine/core/Assets.h"
#include "engine/net/Http.h"

static std::vector<std::string> Command(const std::filesystem::path& dataFolder, const std::string& staff) {
    std::vector<std::string> command = {"STAFF=" + staff, ProjectFile("server/run")};
    // Without a folder the argument is left out, not passed empty.
    if (!dataFolder.empty())
        command.push_back(dataFolder);
    return command;
}

OwnBackend::OwnBackend(const std::filesystem::path& dataFolder, const std::string& staff)
    : process_({.command = Command(dataFolder, staff)}) {}

Task<void> WaitForBackend(std::string address) {
    const HttpResponse response =
        co_await SendHttp({.address = address + "/parse/health", .timeLimit = 200, .standstillLimit = 200});
    // An answer with an error status throws as well.
    response.ThrowUnlessSucceeded();
}
