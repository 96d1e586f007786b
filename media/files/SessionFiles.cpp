/*
 * Builds the names of session files, finds them on this machine or at the backend, and prepares
 * their uploads. One name serves all places: it is joined to a local folder, or prefixed and
 * encoded for an address. A search goes through Temp, Cache and Upload and ends with the address,
 * from which GetFile then downloads into Cache. Uploads go the other way: a scan of the Upload
 * folder copies each file to Cache and queues the copy, while the original stays as the mark of
 * unfinished work. Copying takes place on a worker, the rest of the coroutines on the main thread.
 */
#include "media/files/SessionFiles.h"

#include "backend/ParseGraphQLManager.h"
#include "engine/core/DataFolder.h"
#include "engine/net/Http.h"
#include "foundation/Logger.h"
#include "foundation/analytics/RecordingEvents.h"
#include "foundation/configuration/GlobalConfig.h"
#include "media/files/GraphQLFileUploadTask.h"
#include "media/files/UploadManager.h"
#include "media/files/WholeFiles.h"

#include <chrono>
#include <fmt/format.h>
#include <stdexcept>

namespace fs = std::filesystem;

using Location = SessionFiles::Location;
using Quality = SessionFiles::Quality;

// Both the name of the local folder and the prefix of the names at the backend. Changing it would
// lose sight of files in either place.
static constexpr const char* serverRoot = "Sessions";
static constexpr const char* video = ".mp4";
// Must be passed on as this very constant, since IsMissingThumbnail compares pointers and not
// text.
static constexpr const char* thumbnail = ".jpg";

// --- Names

bool SessionFiles::IsSessionId(const std::string& text) {
    // The length is given because the text contains a zero character, at which it would otherwise
    // end. The ban on a dot in front rules out "." and "..", which have no separator.
    constexpr std::string_view forbidden("/\\\0", 3);
    return text.find_first_of(forbidden) == text.npos && !text.starts_with('.');
}

void SessionFiles::ThrowUnlessSessionId(const std::string& text) {
    if (!IsSessionId(text))
        throw std::invalid_argument(fmt::format("\"{}\" is no session's id", text));
}

static std::string FileName(const std::string& sessionLocalId, Quality quality, const char* ending) {
    // Local paths and addresses both get their names here, so neither can be built from a refused
    // id. "local_A" in 720p with the video ending becomes local_A_720p.mp4.
    SessionFiles::ThrowUnlessSessionId(sessionLocalId);
    return fmt::format("{}_{}{}", sessionLocalId, Description(quality), ending);
}

fs::path SessionFiles::GetLocalRootPath(Location location) {
    switch (location) {
    case Location::Upload:
        return DataFolder() / serverRoot;
    case Location::Cache:
        return CacheFolder() / serverRoot / "Cache";
    case Location::Temp:
        return CacheFolder() / serverRoot / "Temp";
    }
    // Reached only by a number that was cast to Location and is none of its values.
    throw std::invalid_argument(fmt::format("Unknown location type {}.", int(location)));
}

fs::path SessionFiles::GetLocalSessionVideoPath(
    const std::string& sessionLocalId, Quality quality, Location location) {
    return GetLocalRootPath(location) / FileName(sessionLocalId, quality, video);
}

fs::path SessionFiles::GetLocalSessionVideoThumbnailPath(
    const std::string& sessionLocalId, Quality quality, Location location) {
    return GetLocalRootPath(location) / FileName(sessionLocalId, quality, thumbnail);
}

bool SessionFiles::IsPathLocalPath(const std::string& path) {
    // The slash at the end keeps out folders whose names merely begin the same way, such as
    // SessionsOld. Only the text is compared, so the file need not exist.
    for (const Location location : {Location::Upload, Location::Cache, Location::Temp})
        if (path.starts_with(GetLocalRootPath(location).string() + "/"))
            return true;
    return false;
}

std::string SessionFiles::GetRemoteFilename(const fs::path& path) {
    // Only the last part of the path counts: any folder with local_A_720p.mp4 gives
    // Sessions_local_A_720p.mp4.
    return fmt::format("{}_{}", serverRoot, path.filename().string());
}

static std::string AddressOf(const std::string& serverRootPath, const std::string& fileName) {
    // Ids may contain characters that mean something in an address. Without the encoding, the
    // question mark in "a?b" would begin a query; with it, it becomes %3F.
    return fmt::format("{}/files/{}/{}", serverRootPath, GlobalConfig::instance().parseApplicationId,
        PercentEncode(SessionFiles::GetRemoteFilename(fileName)));
}

std::string SessionFiles::GetRemoteSessionVideoPath(
    const std::string& sessionLocalId, Quality quality) const {
    return AddressOf(serverRootPath_, FileName(sessionLocalId, quality, video));
}

std::string SessionFiles::GetRemoteSessionVideoThumbnailPath(
    const std::string& sessionLocalId, Quality quality) const {
    return AddressOf(serverRootPath_, FileName(sessionLocalId, quality, thumbnail));
}

// --- Looking for files

// Also asked for names that no file can have: some ids are too long.
static bool IsThere(const fs::path& path) {
    std::error_code ignored;
    return fs::exists(path, ignored);
}

static std::string FindFile(const std::string& serverRootPath, const std::string& fileName) {
    // Where a file from the Upload folder is copied to as well, so the second search finds it here
    // at once.
    const fs::path cached = SessionFiles::GetLocalRootPath(Location::Cache) / fileName;
    for (const fs::path& path : {SessionFiles::GetLocalRootPath(Location::Temp) / fileName, cached})
        if (IsThere(path))
            return path;
    // The path of the original is never returned, because it is deleted when its upload succeeds,
    // perhaps while somebody still plays it. The caller gets the copy. If copying fails, the
    // exception goes on to the caller.
    const fs::path waiting = SessionFiles::GetLocalRootPath(Location::Upload) / fileName;
    if (!IsThere(waiting))
        return AddressOf(serverRootPath, fileName);
    CopyFileIfNew(waiting, cached); // which stays when the upload is done
    return cached;
}

// Works on the calling thread, even if a whole video has to be copied from the Upload folder.
// GetSessionVideo does the same on a worker.
std::string SessionFiles::GetSessionVideoPath(const std::string& sessionLocalId, Quality quality) const {
    return FindFile(serverRootPath_, FileName(sessionLocalId, quality, video));
}

std::string SessionFiles::GetSessionVideoThumbnailPath(
    const std::string& sessionLocalId, Quality quality) const {
    return FindFile(serverRootPath_, FileName(sessionLocalId, quality, thumbnail));
}

// Most sessions were never filmed. Asking for the thumbnail of one is no mishap.
static bool IsMissingThumbnail(const std::exception& error, const char* ending) {
    constexpr int notFound = 404;
    const auto* refusal = dynamic_cast<const HttpStatusError*>(&error);
    // Only a 404 for a thumbnail counts. Other statuses, failures without a status and missing
    // videos are logged as errors.
    return ending == thumbnail && refusal && refusal->status == notFound;
}

static void LogMissingFile(const std::exception& error, const char* ending) {
    const std::string line = fmt::format("Failed to download file: {}", error.what());
    if (IsMissingThumbnail(error, ending))
        Logger::Log(line);
    else
        Logger::LogError(line);
}

// Takes its strings by value, since it goes on after the caller's own may be gone.
static Task<std::optional<fs::path>> GetFile(
    std::string serverRootPath, std::string sessionLocalId, Quality quality, const char* ending) {
    std::string fileName;
    // A refused id means that there is no file: it is logged and gives an empty result, where the
    // methods that build paths throw.
    try {
        fileName = FileName(sessionLocalId, quality, ending);
    } catch (const std::invalid_argument& error) {
        LogMissingFile(error, ending);
        co_return std::nullopt;
    }
    // FindFile may copy a large video, which would hold up the main thread.
    co_await OnWorker();
    // Outside of the try blocks, so a copy that fails reaches the caller as an exception and isn't
    // taken for a missing file.
    const std::string place = FindFile(serverRootPath, fileName);
    co_await OnMainThread();
    // FindFile gives either a path or an address, and only the folder in front tells them apart.
    if (SessionFiles::IsPathLocalPath(place))
        co_return place;
    // The place where FindFile looks too, so the next request needs no download.
    const fs::path copy = SessionFiles::GetLocalRootPath(Location::Cache) / fileName;
    try {
        co_await SessionFiles::DownloadFile(place, copy);
        co_return copy;
    } catch (const std::exception& error) {
        LogMissingFile(error, ending);
    }
    co_return std::nullopt;
}

Task<std::optional<fs::path>> SessionFiles::GetSessionVideo(
    std::string sessionLocalId, Quality quality) const {
    return GetFile(serverRootPath_, std::move(sessionLocalId), quality, video);
}

Task<std::optional<fs::path>> SessionFiles::GetSessionVideoThumbnail(
    std::string sessionLocalId, Quality quality) const {
    return GetFile(serverRootPath_, std::move(sessionLocalId), quality, thumbnail);
}

Task<void> SessionFiles::DownloadFile(std::string url, fs::path outputPath) {
    Logger::Log(fmt::format("Downloading file {} to {} ...", url, outputPath.string()));
    // The limit is 4 GiB, or 4294967296 bytes. The shift is done in 64 bits because that number
    // doesn't fit into an int of 32.
    const HttpResponse response = co_await SendHttp({.address = url,
        .headers = ParseGraphQLManager::instance().HeadersFor(url),
        .redirects = HttpRedirects::Follow,
        .timeLimit = 0, // as long as it moves on
        .sizeLimit = std::uint64_t(4) << 30,
        .saveTo = outputPath});
    // An answer such as 404 is turned into an exception here, whose status IsMissingThumbnail
    // reads.
    response.ThrowUnlessSucceeded();
}

// --- Uploads

std::vector<fs::path> SessionFiles::ListFiles(Location location) {
    std::vector<fs::path> files;
    // Gathers the paths first, so that callers can delete or add files while they go through them.
    // Subfolders are left out, and a missing folder throws.
    for (const auto& entry : fs::directory_iterator(GetLocalRootPath(location)))
        if (entry.is_regular_file())
            files.push_back(entry);
    return files;
}

static DateTime CreationDateOf(const fs::path& file) {
    // The file clock may count from another moment than Unix time, so it is converted first. The
    // time of the last change stands for that of creation.
    const auto time = std::chrono::file_clock::to_sys(fs::last_write_time(file)).time_since_epoch();
    return DateTime::FromUnixMilliseconds(
        std::chrono::duration_cast<std::chrono::milliseconds>(time).count());
}

Task<std::shared_ptr<UploadTask>> SessionFiles::PrepareUploadTaskIfNeeded(fs::path path) {
    if (!fs::exists(path))
        throw std::invalid_argument(fmt::format("File {} does not exist.", path.string()));
    const std::string fileName = path.filename();
    // Tasks are known by their file name. Asking before the copy spares the work for a file that
    // is already queued.
    if (UploadManager::instance().ContainsTask(fileName))
        co_return nullptr;

    const fs::path copy = GetLocalRootPath(Location::Cache) / fileName;
    co_await OnWorker();
    CopyFileIfNew(path, copy);
    co_await OnMainThread();
    Logger::Log(fmt::format("Copied {} -> {} for upload.", path.string(), copy.string()));
    // The date is read from the original, as the copy may have got a time of its own.
    co_return std::make_shared<GraphQLFileUploadTask>(
        UploadRequest {fileName, copy, GetRemoteFilename(path), CreationDateOf(path)});
}

static Analytics::FileStats StatsOf(Location location) {
    Analytics::FileStats stats;
    for (const fs::path& file : SessionFiles::ListFiles(location)) {
        ++stats.count;
        stats.totalBytes += std::int64_t(fs::file_size(file));
    }
    return stats;
}

void SessionFiles::TrackSessionFileStats() {
    Analytics::SessionFileManagerStats(
        StatsOf(Location::Upload), StatsOf(Location::Cache), StatsOf(Location::Temp));
}

static Task<void> ScanAndUpload() {
    static constexpr const char* unfinished = ".part"; // is still being copied there
    std::vector<std::shared_ptr<UploadTask>> tasks;
    // Files are copied one after the other, and the tasks are handed over together at the end. A
    // null task means that the file is in the queue already.
    for (const fs::path& file : SessionFiles::ListFiles(Location::Upload))
        if (file.extension() != unfinished && fs::exists(file)) // else it went up while others were copied
            if (std::shared_ptr<UploadTask> task = co_await SessionFiles::PrepareUploadTaskIfNeeded(file))
                tasks.push_back(std::move(task));
    UploadManager::instance().AddUploadTasks(tasks);
    // Comes last, so that the numbers for the Cache folder include the copies just made.
    SessionFiles::TrackSessionFileStats();
}

// Isn't a coroutine itself, and ScanAndUpload gets nothing of this object. A scan can therefore go
// on after Reinitalize has replaced the manager.
Task<void> SessionFiles::ScanUploadDirectoryAndUpload() const { return ScanAndUpload(); }
