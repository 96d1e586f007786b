/*
 * Turns a set of options into the state that a dialog shows and listens to, and builds the
 * ready-made dialogs. A factory looks up its texts, fills in Options and passes them to Make,
 * directly or through MakeMessage when there is just one button. The constructor copies the
 * options into reactive properties and subscribes the given actions to the two tap brokers.
 * Nothing here opens a dialog: the caller gets a shared model, may subscribe further handlers to
 * its brokers, and hands it on.
 */
#include "foundation/ui/AlertDialogViewModel.h"

#include "foundation/performance/DeviceCompatibilityLevel.h"
#include "foundation/text/TableNameMethods.h"

using Model = AlertDialogViewModel::Model;
using Options = AlertDialogViewModel::Options;
using enum AlertDialogKeys;

// Takes auto because the keys come from two enums, AlertDialogKeys and GenericButtonKeys. The text
// is looked up once, while the model is being made, and is stored as a plain string.
static std::string TextOf(auto key) { return TableNameMethods::LocalizedString(key); }

// Without a right button the focus has to start on the left one, whatever the options say: options
// with only a left text "OK" give startsLeft true. This is settled once, so setting
// rightButtonText later does not move the starting focus.
AlertDialogViewModel::AlertDialogViewModel(const Options& options)
    : title(options.title),
      content(options.content),
      inputFieldText(options.inputFieldText),
      inputFieldPlaceholderText(options.inputFieldPlaceholderText),
      inputFieldRegex(options.inputFieldRegex),
      leftButtonText(options.leftButtonText),
      rightButtonText(options.rightButtonText),
      leftButtonColor(options.leftButtonColor),
      rightButtonColor(options.rightButtonColor),
      leftButtonTextColor(options.leftButtonTextColor),
      rightButtonTextColor(options.rightButtonTextColor),
      startsLeft(options.startsLeft || !options.rightButtonText) {
    // An empty std::function throws when it is called, so an action that was not given is not
    // subscribed at all.
    if (options.onTapLeftButton)
        onTapLeftButton.Subscribe(*this, options.onTapLeftButton);
    if (options.onTapRightButton)
        onTapRightButton.Subscribe(*this, options.onTapRightButton);
}

// ---- What the application asks and says ----------------------------------------------------------------

static Model Make(const Options& options) { return std::make_shared<AlertDialogViewModel>(options); }

// It says one thing, and has one button.
static Model MakeMessage(AlertDialogKeys title, AlertDialogKeys content, AlertDialogViewModel::Action onTap) {
    // Designated initializers must follow the order in which Options declares its members, and
    // those left out keep their defaults. As rightButtonText is left out, the constructor makes
    // startsLeft true.
    return Make({.title = TextOf(title),
        .content = TextOf(content),
        .leftButtonText = TextOf(GenericButtonKeys::Ok),
        .onTapLeftButton = std::move(onTap)});
}

Model AlertDialogViewModel::GrantCameraPermissionAlert(Action onTapNotNow, Action onTapSettings) {
    // startsLeft keeps its default of false, so the focus begins on Settings and not on the button
    // that declines.
    return Make({.title = TextOf(GrantCameraPermissionTitle),
        .content = TextOf(GrantCameraPermissionContent),
        .leftButtonText = TextOf(GenericButtonKeys::NotNow),
        .rightButtonText = TextOf(GenericButtonKeys::Settings),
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
    // Only Block and Warn have a dialog, so a caller must check for null before using the result.
    // With Warn, isBlocked is false but the second test fails too, and the code goes on with the
    // performance texts.
    if (!isBlocked && level != DeviceCompatibilityLevel::Warn)
        return nullptr;
    return Make({.title =
                     TextOf(isBlocked ? IncompatibleDeviceMinReqTitle : IncompatibleDevicePerformanceTitle),
        .content = TextOf(isBlocked ? IncompatibleDeviceMinReqContent : IncompatibleDevicePerformanceContent),
        .leftButtonText = TextOf(GenericButtonKeys::Confirm),
        .rightButtonText = TextOf(GenericButtonKeys::Details),
        .startsLeft = true,
        .onTapLeftButton = std::move(onTapLeftButton),
        .onTapRightButton = std::move(onTapRightButton)});
}

Model AlertDialogViewModel::VideoDownloadAlert(Action onTapLeftButton) {
    return MakeMessage(DownloadVideoTitle, DownloadVideoContent, std::move(onTapLeftButton));
}

Model AlertDialogViewModel::VideoNotSavedAlert(Action onTapLeftButton) {
    using TableNameMethods::GetTableString;
    // These texts are found by row name and not by an AlertDialogKeys value, which is what
    // MakeMessage takes, so the options are filled in here.
    return Make({.title = GetTableString("video_not_saved_dialog_title"),
        .content = GetTableString("video_not_saved_dialog_content"),
        .leftButtonText = TextOf(GenericButtonKeys::Ok),
        .onTapLeftButton = std::move(onTapLeftButton)});
}

Model AlertDialogViewModel::VideoDeleteAlert(Action onTapCancel, Action onTapDelete) {
    // The button that deletes is red with white words, and the focus starts on Cancel. Pressing
    // Return at once therefore cancels, and deleting takes a deliberate move to the right first.
    return Make({.title = TextOf(VideoDeleteDialogTitle),
        .content = TextOf(VideoDeleteDialogContent),
        .leftButtonText = TextOf(GenericButtonKeys::Cancel),
        .rightButtonText = TextOf(VideoDeleteDialogDelete),
        .rightButtonColor = warningColor,
        .rightButtonTextColor = white,
        .startsLeft = true,
        .onTapLeftButton = std::move(onTapCancel),
        .onTapRightButton = std::move(onTapDelete)});
}

Model AlertDialogViewModel::JambooPartyCollageDownloadAlert(Action onTapLeftButton) {
    return MakeMessage(JambooPartyDownloadCollageAlertTitle, JambooPartyDownloadCollageAlertContent,
        std::move(onTapLeftButton));
}

Model AlertDialogViewModel::JambooPartyEndGameAlert(Action onTapLeftButton, Action onTapRightButton) {
    // The focus starts on the button that keeps playing, so a hasty Return does not end the game.
    return Make({.title = TextOf(JambooPartyStopGameAlertTitle),
        .content = TextOf(JambooPartyStopGameAlertContent),
        .leftButtonText = TextOf(GenericButtonKeys::KeepPlaying),
        .rightButtonText = TextOf(GenericButtonKeys::Ok),
        .startsLeft = true,
        .onTapLeftButton = std::move(onTapLeftButton),
        .onTapRightButton = std::move(onTapRightButton)});
}

Model AlertDialogViewModel::NotifyMeEnterEmailAlert() {
    // Giving inputFieldText a value is what makes the field appear. The two halves of the pattern
    // form one literal: the group opened in the first is closed in the second, so neither works
    // alone. It accepts lower-case letters only, wants at least one dot after the @, and lets no
    // part of the domain begin or end with a hyphen, so "ada@x-.com" fails. No actions are taken
    // here; the caller subscribes to the model's brokers.
    return Make({.title = TextOf(NotifyMeCollectEmailTitle),
        .content = TextOf(NotifyMeCollectEmailMessage),
        .inputFieldText = "",
        .inputFieldPlaceholderText = TextOf(NotifyMeCollectEmailPlaceholder),
        .inputFieldRegex = R"(^(?:[a-z0-9!#$%&'*+/=?^_`{|}~-]+(?:\.[a-z0-9!#$%&'*+/=?^_`{|}~-]+)*)"
                           R"(@(?:[a-z0-9](?:[a-z0-9-]*[a-z0-9])?\.)+[a-z0-9](?:[a-z0-9-]*[a-z0-9])?)$)",
        .leftButtonText = TextOf(GenericButtonKeys::Cancel),
        .rightButtonText = TextOf(GenericButtonKeys::Save)});
}

Model AlertDialogViewModel::NotifyMeAllSetAlert() {
    // The empty action means that the constructor subscribes nothing to the left button.
    return MakeMessage(NotifyMeSuccessTitle, NotifyMeSuccessMessage, {});
}

Model AlertDialogViewModel::NotifyMeRedirectNotificationSettingsAlert() {
    return Make({.title = TextOf(NotifyMeEnablePushInSettingsTitle),
        .content = TextOf(NotifyMeEnablePushInSettingsMessage),
        .leftButtonText = TextOf(GenericButtonKeys::Cancel),
        .rightButtonText = TextOf(GenericButtonKeys::Settings)});
}

Model AlertDialogViewModel::ChinaPrivacyPolicyDialogVm(Action onTapDisagree, Action onTapAgree) {
    // The focus starts on Agree, since startsLeft is not set.
    return Make({.title = TextOf(ChinaPrivacyPolicyTitle),
        .content = TextOf(ChinaPrivacyPolicyContent),
        .leftButtonText = TextOf(GenericButtonKeys::Disagree),
        .rightButtonText = TextOf(GenericButtonKeys::Agree),
        .onTapLeftButton = std::move(onTapDisagree),
        .onTapRightButton = std::move(onTapAgree)});
}

Model AlertDialogViewModel::AddressableSceneNotEnoughSpaceAlert(const std::string& gameName) {
    // The title has a place for the game's name, so it needs the longer form of LocalizedString,
    // which takes the table and the arguments. TextOf passes a key alone.
    return Make({.title = TableNameMethods::LocalizedString(
                     AddressableNotEnoughSpaceTitle, TableName::MainTable, {gameName}),
        .content = TextOf(AddressableNotEnoughSpaceContent),
        .leftButtonText = TextOf(GenericButtonKeys::Ok),
        .rightButtonText = TextOf(GenericButtonKeys::Settings),
        .startsLeft = true});
}

Model AlertDialogViewModel::AddressableRemoveCacheAlert() {
    // Remove is on the right and the focus starts on Cancel, as in VideoDeleteAlert, but the
    // colors stay the default ones.
    return Make({.title = TextOf(AddressableRemoveCacheTitle),
        .content = TextOf(AddressableRemoveCacheMessage),
        .leftButtonText = TextOf(GenericButtonKeys::Cancel),
        .rightButtonText = TextOf(GenericButtonKeys::Remove),
        .startsLeft = true});
}
