#include "foundation/ui/AlertDialogViewModel.h"

#include "engine/ui/Look.h"
#include "foundation/performance/DeviceCompatibilityLevel.h"
#include "foundation/text/TableNameMethods.h"

using Model = AlertDialogViewModel::Model;
using Options = AlertDialogViewModel::Options;
using TableNameMethods::LocalizedString;
using enum AlertDialogKeys;

static bool IsRightButtonMain(const Options& options) {
    return options.rightButtonText && !options.rightButtonColor;
}

AlertDialogViewModel::AlertDialogViewModel(const Options& options)
    : title(options.title),
      content(options.content),
      inputFieldText(options.inputFieldText),
      inputFieldPlaceholderText(options.inputFieldPlaceholderText),
      inputFieldRegex(options.inputFieldRegex),
      leftButtonText(options.leftButtonText),
      rightButtonText(options.rightButtonText),
      leftButtonColor(options.leftButtonColor.value_or(IsRightButtonMain(options) ? white : Look::sun)),
      rightButtonColor(options.rightButtonColor.value_or(Look::sun)),
      leftButtonTextColor(options.leftButtonTextColor.value_or(Look::ink)),
      rightButtonTextColor(options.rightButtonTextColor.value_or(Look::ink)),
      isRightButtonMain(IsRightButtonMain(options)) {
    if (options.onTapLeftButton)
        onTapLeftButton.Subscribe(*this, options.onTapLeftButton);
    if (options.onTapRightButton)
        onTapRightButton.Subscribe(*this, options.onTapRightButton);
}

// ---- What the application asks and says ----------------------------------------------------------------

static Model Make(const Options& options) { return std::make_shared<AlertDialogViewModel>(options); }

// It says one thing, and has one button.
static Model MakeMessage(AlertDialogKeys title, AlertDialogKeys content, AlertDialogViewModel::Action onTap) {
    return Make({.title = LocalizedString(title),
        .content = LocalizedString(content),
        .leftButtonText = LocalizedString(GenericButtonKeys::Ok),
        .onTapLeftButton = std::move(onTap)});
}

Model AlertDialogViewModel::GrantCameraPermissionAlert(Action onTapNotNow, Action onTapSettings) {
    return Make({.title = LocalizedString(GrantCameraPermissionTitle),
        .content = LocalizedString(GrantCameraPermissionContent),
        .leftButtonText = LocalizedString(GenericButtonKeys::NotNow),
        .rightButtonText = LocalizedString(GenericButtonKeys::Settings),
        .onTapLeftButton = std::move(onTapNotNow),
        .onTapRightButton = std::move(onTapSettings)});
}

Model AlertDialogViewModel::DeviceOfflineAlert(Action onTapLeftButton) {
    return MakeMessage(OfflineTitle, OfflineContent, std::move(onTapLeftButton));
}

Model AlertDialogViewModel::DeviceOfflineAndCannotContinueAlert(Action onTapLeftButton) {
    return MakeMessage(
        OfflineAndCannotContinueTitle, OfflineAndCannotContinueContent, std::move(onTapLeftButton));
}

Model AlertDialogViewModel::DeviceIncompatibleAlert(
    DeviceCompatibilityLevel level, Action onTapLeftButton, Action onTapRightButton) {
    const bool isBlocked = level == DeviceCompatibilityLevel::Block;
    if (!isBlocked && level != DeviceCompatibilityLevel::Warn)
        return nullptr;
    return Make({.title = LocalizedString(
                     isBlocked ? IncompatibleDeviceMinReqTitle : IncompatibleDevicePerformanceTitle),
        .content = LocalizedString(
            isBlocked ? IncompatibleDeviceMinReqContent : IncompatibleDevicePerformanceContent),
        .leftButtonText = LocalizedString(GenericButtonKeys::Confirm),
        .rightButtonText = LocalizedString(GenericButtonKeys::Details),
        .rightButtonColor = white,
        .onTapLeftButton = std::move(onTapLeftButton),
        .onTapRightButton = std::move(onTapRightButton)});
}

Model AlertDialogViewModel::VideoDownloadAlert(Action onTapLeftButton) {
    return MakeMessage(DownloadVideoTitle, DownloadVideoContent, std::move(onTapLeftButton));
}

Model AlertDialogViewModel::VideoNotSavedAlert(Action onTapLeftButton) {
    return MakeMessage(VideoNotSavedTitle, VideoNotSavedContent, std::move(onTapLeftButton));
}

Model AlertDialogViewModel::VideoDeleteAlert(Action onTapCancel, Action onTapDelete) {
    return Make({.title = LocalizedString(VideoDeleteDialogTitle),
        .content = LocalizedString(VideoDeleteDialogContent),
        .leftButtonText = LocalizedString(GenericButtonKeys::Cancel),
        .rightButtonText = LocalizedString(VideoDeleteDialogDelete),
        .rightButtonColor = Look::red,
        .rightButtonTextColor = white,
        .onTapLeftButton = std::move(onTapCancel),
        .onTapRightButton = std::move(onTapDelete)});
}

Model AlertDialogViewModel::JambooPartyCollageDownloadAlert(Action onTapLeftButton) {
    return MakeMessage(JambooPartyDownloadCollageAlertTitle, JambooPartyDownloadCollageAlertContent,
        std::move(onTapLeftButton));
}

Model AlertDialogViewModel::JambooPartyEndGameAlert(Action onTapLeftButton, Action onTapRightButton) {
    return Make({.title = LocalizedString(JambooPartyStopGameAlertTitle),
        .content = LocalizedString(JambooPartyStopGameAlertContent),
        .leftButtonText = LocalizedString(GenericButtonKeys::KeepPlaying),
        .rightButtonText = LocalizedString(GenericButtonKeys::Ok),
        .rightButtonColor = white,
        .onTapLeftButton = std::move(onTapLeftButton),
        .onTapRightButton = std::move(onTapRightButton)});
}

Model AlertDialogViewModel::NotifyMeEnterEmailAlert() {
    return Make({.title = LocalizedString(NotifyMeCollectEmailTitle),
        .content = LocalizedString(NotifyMeCollectEmailMessage),
        .inputFieldText = "",
        .inputFieldPlaceholderText = LocalizedString(NotifyMeCollectEmailPlaceholder),
        .inputFieldRegex = R"(^(?:[a-z0-9!#$%&'*+/=?^_`{|}~-]+(?:\.[a-z0-9!#$%&'*+/=?^_`{|}~-]+)*)"
                           R"(@(?:[a-z0-9](?:[a-z0-9-]*[a-z0-9])?\.)+[a-z0-9](?:[a-z0-9-]*[a-z0-9])?)$)",
        .leftButtonText = LocalizedString(GenericButtonKeys::Cancel),
        .rightButtonText = LocalizedString(GenericButtonKeys::Save)});
}

Model AlertDialogViewModel::NotifyMeAllSetAlert() {
    return MakeMessage(NotifyMeSuccessTitle, NotifyMeSuccessMessage, {});
}

Model AlertDialogViewModel::NotifyMeRedirectNotificationSettingsAlert() {
    return Make({.title = LocalizedString(NotifyMeEnablePushInSettingsTitle),
        .content = LocalizedString(NotifyMeEnablePushInSettingsMessage),
        .leftButtonText = LocalizedString(GenericButtonKeys::Cancel),
        .rightButtonText = LocalizedString(GenericButtonKeys::Settings)});
}

Model AlertDialogViewModel::ChinaPrivacyPolicyDialogVm(Action onTapDisagree, Action onTapAgree) {
    return Make({.title = LocalizedString(ChinaPrivacyPolicyTitle),
        .content = LocalizedString(ChinaPrivacyPolicyContent),
        .leftButtonText = LocalizedString(GenericButtonKeys::Disagree),
        .rightButtonText = LocalizedString(GenericButtonKeys::Agree),
        .onTapLeftButton = std::move(onTapDisagree),
        .onTapRightButton = std::move(onTapAgree)});
}

Model AlertDialogViewModel::AddressableSceneNotEnoughSpaceAlert(const std::string& gameName) {
    return Make({.title = LocalizedString(AddressableNotEnoughSpaceTitle, TableName::MainTable, {gameName}),
        .content = LocalizedString(AddressableNotEnoughSpaceContent),
        .leftButtonText = LocalizedString(GenericButtonKeys::Ok),
        .rightButtonText = LocalizedString(GenericButtonKeys::Settings),
        .rightButtonColor = white});
}

Model AlertDialogViewModel::AddressableRemoveCacheAlert() {
    return Make({.title = LocalizedString(AddressableRemoveCacheTitle),
        .content = LocalizedString(AddressableRemoveCacheMessage),
        .leftButtonText = LocalizedString(GenericButtonKeys::Cancel),
        .rightButtonText = LocalizedString(GenericButtonKeys::Remove),
        .rightButtonColor = Look::red,
        .rightButtonTextColor = white});
}
