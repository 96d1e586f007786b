/*
 * Sends the app-wide events that need some work before they go out. The session and thermal
 * functions hand their values to a static TrackedEvent, in the order of its type list. The
 * milestones and the speed test call AnalyticsManager directly, the latter with a Json it builds
 * itself.
 */
#include "foundation/analytics/AppEvents.h"

#include "foundation/catalogue/ActivityBase.h"
#include "pose/networks/MlProcessorUtils.h"

using MlProcessorUtils::ProcessorTypeString;

namespace Analytics {

void TrackAppSessionNoMinDurationThreshold(std::optional<int> duration, const std::string& reason) {
    static constexpr TrackedEvent<int, Text> event {
        "app_session_no_duration_threshold", "duration", "reason"};
    // A missing duration is sent as -1, which keeps the property an int and distinct from a real
    // 0.
    event(duration.value_or(-1), reason);
}

void TrackDeviceThermalStateChange(
    std::optional<ThermalState> from, ThermalState to, bool isSaveMode, const ActivityBase* activeGame) {
    // Five types but four names: the activity at the end has no name of its own.
    static constexpr TrackedEvent<ThermalState, bool, std::optional<ThermalState>, std::optional<std::string>,
        const ActivityBase*>
        event {"thermal_state_change", "to", "is_save_mode", "from", "delta"};
    std::optional<std::string> delta;
    // The difference is taken between the enum's numbers, so it depends on their order: from 1 to
    // 3 gives "2", from 3 to 1 gives "-2". Without an earlier state, delta stays empty.
    if (from)
        delta = std::to_string(int(to) - int(*from));
    event(to, isSaveMode, from, delta, activeGame);
}

void TrackHighEngagement7d() {
    AnalyticsManager::shared().TrackEvent("high_1wk_engagement");
    AnalyticsManager::shared().TrackBranchEvent("HIGH_1WK_ENGAGEMENT");
}

void TrackHighEngagement14d() {
    AnalyticsManager::shared().TrackEvent("high_2wk_engagement");
    AnalyticsManager::shared().TrackBranchEvent("HIGH_2WK_ENGAGEMENT");
}

void TrackPoseDetectionSpeedTestResults(const std::vector<PoseDetectionTestResult>& results,
    const PoseDetectionTestResult& preferredResult, const PoseDetectionTestResult& resultToSelect,
    std::int64_t elapsedMilliseconds) {
    Json properties;
    // Processor and model make up the key, so of two results that share both, the later one stays.
    for (const PoseDetectionTestResult& result : results)
        properties[ProcessorTypeString(result.processorType) + "." + result.modelName + ".average_fps"] =
            result.averageFPS;
    const auto addResult = [&](const std::string& prefix, const PoseDetectionTestResult& result) {
        properties[prefix + ".model_name"] = result.modelName;
        properties[prefix + ".processor_type"] = ProcessorTypeString(result.processorType);
        properties[prefix + ".average_fps"] = result.averageFPS;
    };
    addResult("preferred_result", preferredResult);
    addResult("selected_result", resultToSelect);
    properties["elapsed_milliseconds"] = elapsedMilliseconds;
    AnalyticsManager::shared().TrackEvent("pose_detection_test_results", properties);
}

} // namespace Analytics
