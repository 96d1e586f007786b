#pragma once

#include "engine/content/ContentPackages.h"

#include <map>
#include <optional>
#include <stdexcept>

// The way to scenes whose content is downloaded when it is wanted. It knows those that it has loaded by their
// keys, which are their names.
class AddressableSceneLoader {
public:
    static AddressableSceneLoader& shared();

    AddressableSceneLoader();

    using DownloadSceneStatus = PackageDownload;
    using StatusHandler = std::function<void(const DownloadSceneStatus&)>;

    struct NotEnoughSpaceException : std::runtime_error {
        NotEnoughSpaceException() : runtime_error("Not enough space to download") {}
    };
    struct DownloadingAlreadyException : std::runtime_error {
        DownloadingAlreadyException() : runtime_error("This scene is downloading already") {}
    };

    // Ends when all of a scene's content is here, and tells every 0.1 s how far that is. A download that
    // fails right at its beginning is tried once more from the other bucket.
    Task<void> DownloadSceneIfNeeded(std::string key, StatusHandler onStatus);
    std::shared_ptr<const PackageDownload> FindDownload(const std::string& key) const; // if one is running

    // Refuses a scene that is loaded already, until it was unloaded here.
    Task<Ref<SceneObject>> LoadSceneAsync(std::string key, LoadMode loadMode);

    bool HoldsScene(const std::string& key) const { return loadSceneHandles_.contains(key); }
    // Refuses a scene that was not loaded here. One that another scene has replaced can still be unloaded.
    Task<void> UnloadSceneAsync(std::string key);

    // Never fail; the log tells how it went.
    Task<void> ClearCacheAsync(std::string key);
    Task<void> ClearCacheAsync(std::vector<std::string> keys);

    operator const CancellationToken&() const { return lifetime_; }

private:
    struct Attempt;

    Task<bool> TryToDownload(std::string key, bool isAutoRetry, StatusHandler onStatus);
    void BeginDownload(Attempt& attempt);

    std::map<std::string, Task<Ref<SceneObject>>> loadSceneHandles_;
    std::map<std::string, std::shared_ptr<const PackageDownload>> downloadSceneHandles_; // that are running
    Lifetime lifetime_;
};

// Opens another scene in place of the present one, which is named if it was downloaded, and then released.
Task<void> LeaveSceneFor(std::string next, std::optional<std::string> downloadedPresentScene);
