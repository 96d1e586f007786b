#pragma once

#include "engine/async/Lifetime.h"
#include "media/files/SessionFiles.h"

// The files of all sessions:
//
//     SessionFileManager::instance().GetSessionVideo(session.localId, SceneRecorder::Quality::p720)
class SessionFileManager : public SessionFiles {
public:
    static SessionFileManager& instance();

    // Without a root, that of the configuration. Does nothing the second time.
    static void Initialize(std::optional<std::string> optionalServerRootPath = {});

    // Goes over to another backend.
    static void Reinitalize(std::optional<std::string> optionalServerRootPath = {});

    static void CreateDirectoryIfNeeded(const std::filesystem::path& directoryPath);

    static Task<bool> IsRemoteFileExist(std::string url);

    // How many files were deleted. What can't be deleted is logged.
    static int PurgeFiles(Location location);
    // The video and the thumbnail of a session, wherever they are: 6, also if some were missing.
    static int PurgeSingleFile(const std::string& sessionLocalId);

    static void OnUploadTaskSucceeded(const UploadTask& task); // deletes the file that waited for it

    explicit SessionFileManager(std::string serverRootPath);

private:
    Lifetime lifetime_;
};
