/*
 * Reports a failed scene download from the values gathered in FailedDownload.
 */
#include "foundation/analytics/ContentEvents.h"

namespace Analytics {

void TrackSceneDownloadFailed(const FailedDownload& download) {
    static constexpr TrackedEvent<Text, bool, std::optional<std::string>, Json, std::optional<double>,
        std::optional<int>>
        event {"addressable_scene_download_failed", "key", "is_auto_retry", "exception",
            "total_space_needed_in_mb", "time_in_second"};
    Json sizes;
    // The total decides whether sizes are filled in: a total of 120 with an unknown downloaded
    // part gives 120 and null. Without a total, a known downloaded part is left out too.
    if (download.downloadSizeInMB) {
        const std::optional<double>& downloaded = download.downloadedSizeInMB;
        sizes["downloaded_size_in_mb"] = downloaded ? Json(*downloaded) : Json();
        sizes["download_size_in_mb"] = *download.downloadSizeInMB;
    }
    event(download.key, download.isAutoRetry, download.exception, sizes, download.totalSpaceNeededInMB,
        download.timeInSecond);
}

} // namespace Analytics
