#pragma once

#include "engine/async/Task.h"
#include "media/recording/SceneRecorder.h"

#include <filesystem>
#include <optional>
#include <string>
#include <vector>

class UploadTask;

// Where the videos and thumbnails of sessions lie, on this machine and at the backend, and how they are
// named.
//
// Sessions are named by their local ids. Some come from the backend, so one that would lead out of the
// folders is refused: where a path is asked for, with an error; where a file is looked for, there is none.
class SessionFiles {
public:
    enum class Location {
        Upload, // waits for its upload
        Cache,  // copies that were downloaded, or made for an upload
        Temp,   // of sessions that have just ended
    };
    using Quality = SceneRecorder::Quality;

    static std::filesystem::path GetLocalRootPath(Location location);
    static std::filesystem::path GetLocalSessionVideoPath(
        const std::string& sessionLocalId, Quality quality, Location location);
    static std::filesystem::path GetLocalSessionVideoThumbnailPath(
        const std::string& sessionLocalId, Quality quality, Location location);
    static bool IsSessionId(const std::string& text); // has no path separator, and no dot in front
    static void ThrowUnlessSessionId(const std::string& text);
    static bool IsPathLocalPath(const std::string& path); // in one of the folders

    // Addresses at the backend
    std::string GetRemoteSessionVideoPath(const std::string& sessionLocalId, Quality quality) const;
    std::string GetRemoteSessionVideoThumbnailPath(const std::string& sessionLocalId, Quality quality) const;
    static std::string GetRemoteFilename(const std::filesystem::path& path);

    // The file's path if it is on this machine, else its address.
    std::string GetSessionVideoPath(const std::string& sessionLocalId, Quality quality) const;
    std::string GetSessionVideoThumbnailPath(const std::string& sessionLocalId, Quality quality) const;

    // The file on this machine, where it is downloaded to if need be. None, and a line in the log, if it
    // can't be had. Fails if there is a file that can't be copied to where it is kept.
    Task<std::optional<std::filesystem::path>> GetSessionVideo(
        std::string sessionLocalId, Quality quality) const;
    Task<std::optional<std::filesystem::path>> GetSessionVideoThumbnail(
        std::string sessionLocalId, Quality quality) const;

    // The file appears when it is complete, in place of an older one.
    static Task<void> DownloadFile(std::string url, std::filesystem::path outputPath);

    static std::vector<std::filesystem::path> ListFiles(Location location);

    // Hands what waits in the Upload folder to the upload queue.
    Task<void> ScanUploadDirectoryAndUpload() const;

    // The upload of a copy, for the original tells that it still has to go up. None if it is in the queue.
    static Task<std::shared_ptr<UploadTask>> PrepareUploadTaskIfNeeded(std::filesystem::path path);
    static void TrackSessionFileStats();

protected:
    explicit SessionFiles(std::string serverRootPath) : serverRootPath_(std::move(serverRootPath)) {}

private:
    std::string serverRootPath_;
};
