/*
 * Declares events for first start, onboarding, prompts, crashes, device heat and the pose
 * detection speed test. Events that just pass values on are constexpr objects, called like
 * functions with arguments in the order of their types. Those that must compute something first
 * are real functions in the source file. The objects have internal linkage, so this header can be
 * included in many sources.
 */
#pragma once

#include "engine/device/DeviceState.h"
#include "foundation/analytics/TrackedEvent.h"
#include "foundation/settings/PoseDetectionTestResult.h"

class ActivityBase;

// The application itself, its users and the device.
namespace Analytics {

constexpr TrackedEvent<> FirstAppOpen {"first_app_open"};
constexpr TrackedEvent<int> StartOnBoarding {"start_onboarding", "is_onboarded"};
constexpr TrackedEvent<> FailedToCreateUser {"failed_to_create_user"};
constexpr TrackedEvent<> UseWithNoCurrentUser {"use_with_no_current_user"};
constexpr TrackedEvent<Text> TrackDeviceLocalePrompt {"selected_locale", "locale"};
constexpr TrackedEvent<> TrackTapAgreeOnChinaPrivacyPolicy {"agree_on_china_privacy_policy"};
constexpr TrackedEvent<> TrackDisagreeChinaPrivacyPolicy {"disagree_on_china_privacy_policy"};
constexpr TrackedEvent<bool> VisitNotificationsScreen {"visit_notifications_screen", "did_skip"};
constexpr TrackedEvent<bool> ShowNotificationsPrompt {"notification_prompt", "accepted"};

constexpr TrackedEvent<int, Text> TrackAppSession {"app_session", "duration", "from"};
// Unlike app_session, this accepts a missing duration, and its text goes out as "reason", not
// "from".
void TrackAppSessionNoMinDurationThreshold(std::optional<int> duration, const std::string& reason);

// The Json has no property name in the declaration, here and in the two other Json events below.
constexpr TrackedEvent<Json> CrashDetection {"crash_detection"};
constexpr TrackedEvent<Json> AppWasCrashed {"app_was_crashed"};
constexpr TrackedEvent<double> MainThreadBlocked {"main_thread_blocked", "stale_time"};
constexpr TrackedEvent<Json> OpenBranchDeepLink {"open_branch_deep_link"};

// An empty from also leaves the delta empty. The activity may be null.
void TrackDeviceThermalStateChange(std::optional<ThermalState> from, ThermalState to, bool isSaveMode,
    const ActivityBase* activeGame = nullptr);

// Milestones, for the service that brought the player, too.
void TrackHighEngagement7d();
void TrackHighEngagement14d();

constexpr TrackedEvent<> TrackPoseDetectionSpeedTestStart {"pose_detection_test_start"};
void TrackPoseDetectionSpeedTestResults(const std::vector<PoseDetectionTestResult>& results,
    const PoseDetectionTestResult& preferredResult, const PoseDetectionTestResult& resultToSelect,
    std::int64_t elapsedMilliseconds);
// Both values are Text, so the compiler won't notice old and new being swapped; the old one comes
// first.
constexpr TrackedEvent<Text, Text> TrackPoseDetectionModelUpdate {
    "pose_detection_model_change", "from", "to"};
constexpr TrackedEvent<Text, Text> TrackPoseDetectionProcessorUpdate {
    "pose_detection_processor_change", "from", "to"};

} // namespace Analytics
