/*
 * Declares the events of a scene download, from the attempt through start to completion or
 * failure, and the alerts about disk space and removing the cache. They all carry the scene's key,
 * which ties the steps together. Failure is a function taking a struct, as many of its values may
 * be unknown.
 */
#pragma once

#include "foundation/analytics/TrackedEvent.h"

// Games that are downloaded, by their keys.
namespace Analytics {

constexpr TrackedEvent<Text, bool> TrackAttemptSceneDownload {
    "addressable_attempt_scene_download", "key", "is_auto_retry"};
// Three doubles follow one another, so mind their order: download size, space needed, space
// available.
constexpr TrackedEvent<Text, bool, double, double, double> TrackStartSceneDownload {
    "addressable_start_scene_download", "key", "is_auto_retry", "download_size_in_mb",
    "total_space_needed_in_mb", "available_space_in_mb"};
constexpr TrackedEvent<Text, bool, double, double, int> TrackSceneDownloadCompleted {
    "addressable_scene_download_completed", "key", "is_auto_retry", "download_size_in_mb",
    "total_space_needed_in_mb", "time_in_second"};

// Unknown values stay empty. This is an aggregate, so reordering fields changes what callers that
// initialise by position mean.
struct FailedDownload {
    std::string key;
    bool isAutoRetry = false;
    std::optional<std::string> exception = {}; // what went wrong
    // Sent just when downloadSizeInMB is set as well.
    std::optional<double> downloadedSizeInMB = {};
    std::optional<double> downloadSizeInMB = {};
    std::optional<double> totalSpaceNeededInMB = {};
    std::optional<int> timeInSecond = {};
};
void TrackSceneDownloadFailed(const FailedDownload& download);

constexpr TrackedEvent<Text> TrackSceneDownloadNotEnoughSpaceAlert {
    "addressable_scene_not_enough_space_alert", "key"};
constexpr TrackedEvent<Text, Text> TrackSceneDownloadNotEnoughSpaceAlertAction {
    "addressable_scene_not_enough_space_alert_action", "key", "action"};
constexpr TrackedEvent<Text> TrackRemoveAddressableSceneCacheAlert {
    "addressable_scene_remove_cache_alert", "key"};
constexpr TrackedEvent<Text, Text> TrackRemoveAddressableSceneCacheAlertAction {
    "addressable_scene_remove_cache_alert_action", "key", "action"};

} // namespace Analytics
