#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/ui/Look.h"
#include "foundation/common/AsyncMessageBroker.h"
#include "foundation/ui/ViewModel.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>

enum class DeviceCompatibilityLevel;

// A question or a message: what the dialog says, and what its buttons do. ViewManager::OpenAlertDialog shows
// it.
//
//     const Ref<AlertDialogView> dialog = co_await OpenAlertDialog(AlertDialogViewModel::VideoDeleteAlert());
//     dialog->model()->onTapLeftButton.Subscribe(*dialog, [dialog] { Forget(dialog->Close()); });
class AlertDialogViewModel : public ViewModel {
public:
    using Text = std::optional<std::string>; // an element without one is not shown
    using Action = std::function<void()>;

    static constexpr Color warningColor = Color::Bytes(208, 2, 27); // to delete, and of a wrong input

    struct Options {
        std::string title = {};
        std::string content = {}; // may have links: <link=https://...>words</link>
        Text inputFieldText = {};
        Text inputFieldPlaceholderText = {};
        std::string inputFieldRegex = {}; // empty accepts all
        Text leftButtonText = {};
        Text rightButtonText = {};

        Color leftButtonColor = white;
        Color rightButtonColor = Color::Bytes(216, 255, 0);
        Color leftButtonTextColor = black;
        Color rightButtonTextColor = black;

        // The right button has the focus at first, unless it does something that the player should think
        // about.
        bool startsLeft = false;

        Action onTapLeftButton = {};
        Action onTapRightButton = {};
    };
    explicit AlertDialogViewModel(const Options& options);

    ReactiveProperty<std::string> title;
    ReactiveProperty<std::string> content;
    ReactiveProperty<Text> inputFieldText;
    ReactiveProperty<Text> inputFieldPlaceholderText;
    ReactiveProperty<std::string> inputFieldRegex;
    ReactiveProperty<Text> leftButtonText;
    ReactiveProperty<Text> rightButtonText;
    ReactiveProperty<Color> leftButtonColor;
    ReactiveProperty<Color> rightButtonColor;
    ReactiveProperty<Color> leftButtonTextColor;
    ReactiveProperty<Color> rightButtonTextColor;
    const bool startsLeft; // the left button has the focus at first

    AsyncMessageBroker<> onTapLeftButton;
    AsyncMessageBroker<> onTapRightButton;

    // --- What the application asks and says, in the player's language

    using Model = std::shared_ptr<AlertDialogViewModel>;

    static Model GrantCameraPermissionAlert(Action onTapNotNow = {}, Action onTapSettings = {});
    static Model DeviceOfflineAlert(Action onTapLeftButton = {});
    static Model DeviceOfflineAndCannotContinueAlert(Action onTapLeftButton = {});
    // None for a device that is good enough.
    static Model DeviceIncompatibleAlert(
        DeviceCompatibilityLevel level, Action onTapLeftButton = {}, Action onTapRightButton = {});

    static Model VideoDownloadAlert(Action onTapLeftButton = {});
    static Model VideoNotSavedAlert(Action onTapLeftButton = {});
    static Model VideoDeleteAlert(Action onTapCancel = {}, Action onTapDelete = {});
    static Model JambooPartyCollageDownloadAlert(Action onTapLeftButton = {});
    static Model JambooPartyEndGameAlert(Action onTapLeftButton = {}, Action onTapRightButton = {});

    static Model NotifyMeEnterEmailAlert();
    static Model NotifyMeAllSetAlert();
    static Model NotifyMeRedirectNotificationSettingsAlert();

    static Model ChinaPrivacyPolicyDialogVm(Action onTapDisagree = {}, Action onTapAgree = {});
    static Model AddressableSceneNotEnoughSpaceAlert(const std::string& gameName);
    static Model AddressableRemoveCacheAlert();
};
