/*
 * Downloads scene packages, clears them from the cache, and loads and unloads their scenes. For a
 * download, BeginDownload checks and registers an attempt, and TryToDownload reports on it until
 * it ends and decides whether a second one is worthwhile. Running downloads are kept by key in one
 * map, scene loads in another. UnloadSceneAsync finds only scenes that were loaded through
 * LoadSceneAsync.
 */
#include "foundation/content/AddressableSceneLoader.h"

#include "engine/async/TaskGroups.h"
#include "engine/core/Stopwatch.h"
#include "engine/core/World.h"
#include "engine/device/Device.h"
#include "foundation/Logger.h"
#include "foundation/analytics/ContentEvents.h"
#include "foundation/content/AddressableURLEvaluation.h"
#include "foundation/content/AddressablesUtils.h"
#include "foundation/settings/PlayerPrefsStore.h"

#include <fmt/format.h>

using AddressablesUtils::Megabytes;

AddressableSceneLoader& AddressableSceneLoader::shared() {
    return World::Current().services.Get<AddressableSceneLoader>();
}

AddressableSceneLoader::AddressableSceneLoader() { AddressableURLEvaluation::SetInternalIdTransform(); }

// ---- Downloads ---------------------------------------------------------------------------------------

struct AddressableSceneLoader::Attempt {
    std::string key;
    bool isAutoRetry = false;
    double downloadSizeInMB = 0;
    double totalSpaceNeededInMB = 0; // by all downloads together
    Stopwatch timer;
    // Empty until BeginDownload has passed its checks. It keeps the download alive after its entry
    // has left the map.
    std::shared_ptr<const PackageDownload> download;

    int seconds() const { return int(timer.seconds()); }
};

Task<void> AddressableSceneLoader::DownloadSceneIfNeeded(std::string key, StatusHandler onStatus) {
    // Only a first attempt can return false. The retry either succeeds or throws, so its result
    // needs no look.
    if (!co_await TryToDownload(key, false, onStatus))
        co_await TryToDownload(key, true, onStatus);
}

std::shared_ptr<const PackageDownload> AddressableSceneLoader::FindDownload(const std::string& key) const {
    const auto found = downloadSceneHandles_.find(key);
    return found == downloadSceneHandles_.end() ? nullptr : found->second;
}

static std::string TextOf(const std::exception_ptr& error) {
    try {
        // The message inside an exception_ptr can only be reached by throwing it again.
        std::rethrow_exception(error);
    } catch (const std::exception& exception) {
        return exception.what();
    }
}

// False if it is worth another try.
Task<bool> AddressableSceneLoader::TryToDownload(std::string key, bool isAutoRetry, StatusHandler onStatus) {
    static constexpr float secondsBetweenReports = 0.1f;
    static constexpr double earlyFailureInMB = 1;

    Attempt attempt {.key = key, .isAutoRetry = isAutoRetry};
    BeginDownload(attempt);
    const PackageDownload& download = *attempt.download;
    // The handler hears the state at once, then after each wait, and so also the final one,
    // whether success or failure.
    for (onStatus(download); download.status == DownloadStatus::Running; onStatus(download)) {
        Logger::Log(fmt::format("[Addressable] Downloading {}: {}%", key, download.fraction() * 100));
        co_await Delay(secondsBetweenReports, Clock::Unscaled);
    }
    // Removed before the outcome is looked at: otherwise the retry would be refused as already
    // downloading, and the finished package would still count towards the space others need.
    downloadSceneHandles_.erase(key);

    if (download.status == DownloadStatus::Succeeded) {
        Logger::Log("[Addressable] Success to download scene: " + key);
        Analytics::TrackSceneDownloadCompleted(
            key, isAutoRetry, attempt.downloadSizeInMB, attempt.totalSpaceNeededInMB, attempt.seconds());
        co_return true;
    }
    const std::string error = TextOf(download.error);
    Logger::LogError(fmt::format("[Addressable] Fail to download scene: {}, ex: {}", key, error));
    const double downloadedSizeInMB = Megabytes(download.receivedBytes);
    Analytics::TrackSceneDownloadFailed({.key = key,
        .isAutoRetry = isAutoRetry,
        .exception = error,
        .downloadedSizeInMB = downloadedSizeInMB,
        .downloadSizeInMB = attempt.downloadSizeInMB,
        .totalSpaceNeededInMB = attempt.totalSpaceNeededInMB,
        .timeInSecond = attempt.seconds()});

    const bool isOnline = ThisDevice().state.value().network != NetworkKind::None;
    // A failure within the first megabyte while online is put down to the bucket path, which is
    // then switched for the next attempt. After 0.5 MB the first attempt switches and returns
    // false; a retry that fails the same way switches back and throws. After 40 MB, or offline,
    // the path stays and the error goes straight to the caller.
    const bool mayBeTheBucket = downloadedSizeInMB <= earlyFailureInMB && isOnline;
    if (mayBeTheBucket)
        PlayerPrefsStore::ToggleAddressableDefaultBucketPath();
    if (!mayBeTheBucket || isAutoRetry)
        std::rethrow_exception(download.error);
    co_return false;
}

void AddressableSceneLoader::BeginDownload(Attempt& attempt) {
    const std::string& key = attempt.key;
    const bool isAutoRetry = attempt.isAutoRetry;
    Analytics::TrackAttemptSceneDownload(key, isAutoRetry);
    // One download per key. Nothing suspends between this look and the entry made at the end, so
    // no other coroutine on this thread can slip in between. The refusals here leave TryToDownload
    // as exceptions, without a retry or a report to the handler.
    if (downloadSceneHandles_.contains(key)) {
        const DownloadingAlreadyException refusal;
        Analytics::TrackSceneDownloadFailed(
            {.key = key, .isAutoRetry = isAutoRetry, .exception = refusal.what()});
        throw refusal;
    }

    attempt.downloadSizeInMB = attempt.totalSpaceNeededInMB = Megabytes(Packages().MissingBytes(key));
    // The others count with their full size, however much has arrived. With 300 MB missing here
    // and another download of 200 MB, 500 MB are needed, and exactly 500 MB free is refused.
    for (const auto& [otherKey, other] : downloadSceneHandles_)
        attempt.totalSpaceNeededInMB += Megabytes(other->totalBytes);
    const std::int64_t availableSpaceInMB = ThisDevice().freeMegabytes();
    Logger::Log(fmt::format("[Addressable] Available space: {}MB, {}'s size: {}MB, total space needed: {}MB",
        availableSpaceInMB, key, attempt.downloadSizeInMB, attempt.totalSpaceNeededInMB));
    if (attempt.totalSpaceNeededInMB >= double(availableSpaceInMB)) {
        const NotEnoughSpaceException refusal;
        Analytics::TrackSceneDownloadFailed({.key = key,
            .isAutoRetry = isAutoRetry,
            .exception = refusal.what(),
            .downloadSizeInMB = attempt.downloadSizeInMB,
            .totalSpaceNeededInMB = attempt.totalSpaceNeededInMB});
        throw refusal;
    }

    Analytics::TrackStartSceneDownload(
        key, isAutoRetry, attempt.downloadSizeInMB, attempt.totalSpaceNeededInMB, double(availableSpaceInMB));
    attempt.timer.Start();
    // The map and the attempt share one download, so FindDownload and later estimates of space see
    // it from here on.
    attempt.download = downloadSceneHandles_[key] = Packages().Download(key);
}

// ---- The cache ---------------------------------------------------------------------------------------

Task<void> AddressableSceneLoader::ClearCacheAsync(std::string key) {
    // Failures end here in the log, so clearing several keys goes on when one of them fails.
    try {
        const bool isCleared = co_await Packages().ClearCache(key);
        Logger::Log(
            fmt::format("[Addressable] {} to clear {}'s cache.", isCleared ? "Success" : "Fail", key));
    } catch (const std::exception& error) {
        Logger::Log(fmt::format("[Addressable] Fail to clear {}'s cache. Exception: {}", key, error.what()));
    }
}

Task<void> AddressableSceneLoader::ClearCacheAsync(std::vector<std::string> keys) {
    std::vector<Task<void>> clearings;
    for (const std::string& key : keys)
        clearings.push_back(ClearCacheAsync(key));
    // The clearings are waited for together, and the task ends when they have all ended.
    co_await All(std::move(clearings));
}

// ---- Scenes ------------------------------------------------------------------------------------------

Task<Ref<SceneObject>> AddressableSceneLoader::LoadSceneAsync(std::string key, LoadMode loadMode) {
    const auto earlier = loadSceneHandles_.find(key);
    // A load that is running or has succeeded holds its key. One that failed or was cancelled does
    // not, and may be tried again.
    const auto isHeld = [](const AnyTask& load) {
        return load.IsRunning() || load.status() == TaskStatus::Succeeded;
    };
    if (earlier != loadSceneHandles_.end() && isHeld(earlier->second))
        throw std::runtime_error("Scene is loaded");
    const Task<Ref<SceneObject>> load = Packages().LoadScene(key, loadMode);
    // Stored before the wait, so that a second load is refused, and an unload finds its scene,
    // while this one is still running.
    loadSceneHandles_.insert_or_assign(key, load);
    co_return co_await load;
}

Task<void> AddressableSceneLoader::UnloadSceneAsync(std::string key) {
    // Taken out before the wait: a second unload of the key then throws, and a new load may begin
    // meanwhile.
    const auto loaded = loadSceneHandles_.extract(key);
    if (!loaded)
        throw std::runtime_error("Scene is not loaded");
    // A load that did not succeed left no scene to destroy, and its error is not raised again
    // here.
    if (co_await Outcome(loaded.mapped()) != TaskStatus::Succeeded) // it may still be on its way
        co_return;
    if (const Ref<SceneObject> scene = loaded.mapped().result())
        scene->Destroy();
}

// Goes from the present scene to `next`. Without a downloaded present scene the world's own scenes
// load it by name; otherwise `next` is loaded as a package too.
Task<void> LeaveSceneFor(std::string next, std::optional<std::string> downloadedPresentScene) {
    if (!downloadedPresentScene) {
        co_await World::Current().scenes.Load(next, LoadMode::Single);
        co_return;
    }
    AddressableSceneLoader& loader = AddressableSceneLoader::shared();
    co_await loader.LoadSceneAsync(next, LoadMode::Single);
    // Comes after the load, so a failed load leaves the present scene registered. Without this
    // step its key would stay held, and coming back to it later would throw "Scene is loaded".
    co_await loader.UnloadSceneAsync(*downloadedPresentScene);
}
