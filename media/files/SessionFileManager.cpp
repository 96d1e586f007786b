/*
 * Holds the one session manager of the current world, made at the first use and replaced by
 * Reinitalize. Making it also creates the three folders and trims the temporary files. While it
 * lives, it listens to the upload manager, and when an upload succeeds it deletes the original in
 * the Upload folder. The purge methods delete files on request and count them, and log what they
 * can't delete.
 */
#include "media/files/SessionFileManager.h"

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/net/Http.h"
#include "foundation/Logger.h"
#include "foundation/analytics/RecordingEvents.h"
#include "foundation/configuration/GlobalConfig.h"
#include "media/files/UploadManager.h"

#include <fmt/format.h>

// Reinitalize makes a folder for each of these, and PurgeSingleFile looks through each. A new
// location has to be added here as well.
static constexpr SessionFiles::Location allLocations[] {
    SessionFiles::Location::Upload, SessionFiles::Location::Cache, SessionFiles::Location::Temp};

// --- The one that is in use

struct OptionalInstance {
    std::unique_ptr<SessionFileManager> manager;
};

// Kept among the services of the world, so that each world, such as one of a test, has a manager
// of its own.
static auto& optionalInstance() { return World::Current().services.Get<OptionalInstance>().manager; }

SessionFileManager& SessionFileManager::instance() {
    Initialize();
    return *optionalInstance();
}

void SessionFileManager::Initialize(std::optional<std::string> optionalServerRootPath) {
    if (!optionalInstance())
        Reinitalize(std::move(optionalServerRootPath));
}

void SessionFileManager::CreateDirectoryIfNeeded(const std::filesystem::path& directoryPath) {
    std::error_code error;
    // Returns true only if a folder was made. One that was there already gives false without an
    // error, and nothing is logged.
    if (std::filesystem::create_directories(directoryPath, error))
        Logger::Log(fmt::format("Created directory {}", directoryPath.string()));
    if (error)
        Logger::LogError(fmt::format("Cannot create {}: {}", directoryPath.string(), error.message()));
}

// Nobody else clears the videos that no player has shared or saved.
static constexpr std::uintmax_t roomForTemporaryFiles = 4'000'000'000;

static void DeleteOldestFiles(std::vector<std::filesystem::path> files) {
    const auto isNewer = [](const auto& a, const auto& b) {
        return std::filesystem::last_write_time(a) > std::filesystem::last_write_time(b);
    };
    // Newest first, so that the sum below uses up the room with the files that are to stay.
    std::sort(files.begin(), files.end(), isNewer);
    std::uintmax_t size = 0;
    // Removed files count as well, so once the limit is passed, each older file goes too, however
    // small. With three files of 1.5 GB the sums are 1.5, 3 and 4.5 GB, and only the oldest is
    // removed. A sum of exactly 4 GB still stays.
    for (const std::filesystem::path& file : files)
        if ((size += std::filesystem::file_size(file)) > roomForTemporaryFiles)
            std::filesystem::remove(file);
}

void SessionFileManager::Reinitalize(std::optional<std::string> optionalServerRootPath) {
    optionalInstance() = std::make_unique<SessionFileManager>(
        optionalServerRootPath ? *optionalServerRootPath : GlobalConfig::instance().parseEndpoint);
    // Before the files are listed, since listing a folder that doesn't exist throws.
    for (const Location location : allLocations)
        CreateDirectoryIfNeeded(GetLocalRootPath(location));
    RunGuarded([] { DeleteOldestFiles(ListFiles(Location::Temp)); });
    Logger::Log("Initialized SessionFileManager");
}

SessionFileManager::SessionFileManager(std::string serverRootPath) : SessionFiles(std::move(serverRootPath)) {
    // The subscription is bound to lifetime_, a member, and so to this manager. The handler uses
    // static methods only and needs no pointer to it.
    UploadManager::instance().onTaskChanged().Subscribe(
        lifetime_, [](const std::shared_ptr<UploadTask>& task) {
            if (task->state.value() == UploadTask::State::Succeeded)
                OnUploadTaskSucceeded(*task);
            Analytics::TrackUploadTaskStatus(task->id(), task->state.value());
        });
}

// --- The end of an upload

static bool Delete(const std::filesystem::path& file) {
    std::error_code error;
    // A file that isn't there is no error, so the result is true for it too. The counts of the
    // purge methods include such files.
    std::filesystem::remove(file, error);
    if (error)
        Logger::LogError(fmt::format("Cannot delete {}: {}", file.string(), error.message()));
    return !error;
}

void SessionFileManager::OnUploadTaskSucceeded(const UploadTask& task) {
    const std::string& uploaded = task.uploadRequest.fullLocalFilePath;
    // What was sent is the copy in the Cache folder; the original has the same name in the Upload
    // folder. For Cache/local_A_720p.mp4, Upload/local_A_720p.mp4 is deleted, so that the next
    // scan doesn't send it again. The copy stays for playing.
    const std::filesystem::path original =
        GetLocalRootPath(Location::Upload) / std::filesystem::path(uploaded).filename();
    Logger::Log(fmt::format("{} is uploaded, deleting original file {}.", uploaded, original.string()));
    Delete(original);
}

// --- For the developers, and for players who delete their videos

Task<bool> SessionFileManager::IsRemoteFileExist(std::string url) {
    Logger::Log(fmt::format("Checking if {} exists ...", url));
    try {
        const HttpResponse response =
            co_await SendHttp({.method = "HEAD", .address = url, .redirects = HttpRedirects::Follow});
        co_return response.HasSucceeded();
    } catch (const HttpFailure&) {
        // A server that can't be reached gives the same answer as a file that doesn't exist.
        co_return false;
    }
}

int SessionFileManager::PurgeFiles(Location location) {
    int count = 0;
    // ListFiles has gathered the paths beforehand, so deleting doesn't disturb the loop.
    for (const std::filesystem::path& file : ListFiles(location))
        count += Delete(file);
    return count;
}

int SessionFileManager::PurgeSingleFile(const std::string& sessionLocalId) {
    int count = 0;
    try {
        // Each folder adds 2, so the three make 6. One in which a file can't be deleted adds
        // nothing. An id that is refused throws at the first path, before anything is deleted, and
        // the result is 0.
        for (const Location location : allLocations) {
            const bool areGone = Delete(GetLocalSessionVideoPath(sessionLocalId, Quality::p720, location))
                && Delete(GetLocalSessionVideoThumbnailPath(sessionLocalId, Quality::p720, location));
            count += areGone ? 2 : 0;
        }
    } catch (const std::invalid_argument& error) {
        Logger::LogError(error.what());
    }
    return count;
}
