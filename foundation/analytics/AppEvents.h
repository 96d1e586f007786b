#pragma once

#include "engine/device/DeviceState.h"
#include "foundation/analytics/Event.h"
#include "foundation/settings/PoseDetectionTestResult.h"

class ActivityBase;

// The application itself, its users and the device.
namespace Analytics {

constexpr Event<> FirstAppOpen {"first_app_open"};
constexpr Event<int> StartOnBoarding {"start_onboarding", "is_onboarded"};
constexpr Event<> FailedToCreateUser {"failed_to_create_user"};
constexpr Event<> UseWithNoCurrentUser {"use_with_no_current_user"};
constexpr Event<Text> TrackDeviceLocalePrompt {"selected_locale", "locale"};
constexpr Event<> TrackTapAgreeOnChinaPrivacyPolicy {"agree_on_china_privacy_policy"};
constexpr Event<> TrackDisagreeChinaPrivacyPolicy {"disagree_on_china_privacy_policy"};
constexpr Event<bool> VisitNotificationsScreen {"visit_notifications_screen", "did_skip"};
constexpr Event<bool> ShowNotificationsPrompt {"notification_prompt", "accepted"};

constexpr Event<int, Text> TrackAppSession {"app_session", "duration", "from"};
void TrackAppSessionNoMinDurationThreshold(std::optional<int> duration, const std::string& reason);

constexpr Event<Json> CrashDetection {"crash_detection"};
constexpr Event<Json> AppWasCrashed {"app_was_crashed"};
constexpr Event<double> MainThreadBlocked {"main_thread_blocked", "stale_time"};
constexpr Event<Json> OpenBranchDeepLink {"open_branch_deep_link"};

void TrackDeviceThermalStateChange(std::optional<ThermalState> from, ThermalState to, bool isSaveMode,
    const ActivityBase* activeGame = nullptr);

// Milestones, for the service that brought the player, too.
void TrackHighEngagement7d();
void TrackHighEngagement14d();

constexpr Event<> TrackPoseDetectionSpeedTestStart {"pose_detection_test_start"};
void TrackPoseDetectionSpeedTestResults(const std::vector<PoseDetectionTestResult>& results,
    const PoseDetectionTestResult& preferredResult, const PoseDetectionTestResult& resultToSelect,
    std::int64_t elapsedMilliseconds);
constexpr Event<Text, Text> TrackPoseDetectionModelUpdate {"pose_detection_model_change", "from", "to"};
constexpr Event<Text, Text> TrackPoseDetectionProcessorUpdate {
    "pose_detection_processor_change", "from", "to"};

} // namespace Analytics
