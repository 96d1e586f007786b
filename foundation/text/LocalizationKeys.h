/*
 * Each enumerator is a position in the array of names that LocalizationKey holds for its
 * enumeration. Add, move or remove one in both places alike: a shifted array gives wrong texts
 * without an error.
 */
#pragma once

// The texts that code asks for, by the names of their keys in the string tables.

enum class SettingsViewKeys { ContactSupportContentFooter };

enum class GenericButtonKeys {
    // Has the same key as Ok, "button_ok".
    Confirm,
    Details,
    Cancel,
    NotNow,
    Settings,
    Save,
    Ok,
    Agree,
    Disagree,
    KeepPlaying,
    Remove,
};

enum class SummaryKeys { NewHighScore, Score, Winner };

enum class GameHistoryViewKeys { HighScore, AllSessions };

enum class AlertDialogKeys {
    DownloadVideoTitle,
    DownloadVideoContent,
    OfflineTitle,
    OfflineContent,
    IncompatibleDevicePerformanceTitle,
    IncompatibleDevicePerformanceContent,
    // Its key is "incompatible_device_dialog_title_2"; the names do not always match.
    IncompatibleDeviceMinReqTitle,
    IncompatibleDeviceMinReqContent,
    VideoDeleteDialogTitle,
    VideoDeleteDialogContent,
    VideoDeleteDialogDelete,
    GrantCameraPermissionTitle,
    GrantCameraPermissionContent,
    NotifyMeCollectEmailTitle,
    NotifyMeCollectEmailMessage,
    NotifyMeCollectEmailPlaceholder,
    NotifyMeSuccessTitle,
    NotifyMeSuccessMessage,
    NotifyMeEnablePushInSettingsTitle,
    NotifyMeEnablePushInSettingsMessage,
    ChinaPrivacyPolicyTitle,
    ChinaPrivacyPolicyContent,
    JambooPartyStopGameAlertTitle,
    JambooPartyStopGameAlertContent,
    AddressableNotEnoughSpaceTitle,
    AddressableNotEnoughSpaceContent,
    OfflineAndCannotContinueTitle,
    OfflineAndCannotContinueContent,
    AddressableRemoveCacheTitle,
    AddressableRemoveCacheMessage,
    JambooPartyDownloadCollageAlertTitle,
    // The last one is the bound of the test that reads every text; a key added behind it has to
    // take its place there.
    JambooPartyDownloadCollageAlertContent,
};
