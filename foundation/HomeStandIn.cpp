#include "foundation/HomeStandIn.h"

#include "engine/text/LocalizedString.h"
#include "foundation/content/DeviceCompatibilityLevel.h"
#include "foundation/ui/AlertDialogView.h"
#include "foundation/ui/AlertDialogViewModel.h"
#include "foundation/ui/AutoScrollOnSelect.h"
#include "foundation/ui/CourtFloor.h"
#include "foundation/ui/KeyboardController.h"
#include "foundation/ui/ViewTemplate.h"

using Model = AlertDialogViewModel;

namespace {

struct Message {
    const char* titleKey;
    std::function<Model::Model()> make;
};

const std::vector<Message>& Messages() {
    static const std::vector<Message> messages {
        {"grant_camera_permission_title", [] { return Model::GrantCameraPermissionAlert(); }},
        {"offline_dialog_title", [] { return Model::DeviceOfflineAlert(); }},
        {"offline_and_cannot_continue_dialog_title",
            [] { return Model::DeviceOfflineAndCannotContinueAlert(); }},
        {"incompatible_device_dialog_title",
            [] { return Model::DeviceIncompatibleAlert(DeviceCompatibilityLevel::Warn); }},
        {"incompatible_device_dialog_title_2",
            [] { return Model::DeviceIncompatibleAlert(DeviceCompatibilityLevel::Block); }},
        {"download_video_dialog_title", [] { return Model::VideoDownloadAlert(); }},
        {"video_delete_dialog_title", [] { return Model::VideoDeleteAlert(); }},
        {"jamboo_party_download_collage_alert_title",
            [] { return Model::JambooPartyCollageDownloadAlert(); }},
        {"jamboo_party_stop_game_alert_title", [] { return Model::JambooPartyEndGameAlert(); }},
        {"notify_me_collect_email_title", Model::NotifyMeEnterEmailAlert},
        {"notify_me_success_title", Model::NotifyMeAllSetAlert},
        {"notify_me_enable_push_in_settings_title", Model::NotifyMeRedirectNotificationSettingsAlert},
        {"China_privacy_policy_title", [] { return Model::ChinaPrivacyPolicyDialogVm(); }},
        {"addressable_not_enough_space_alert_title",
            [] { return Model::AddressableSceneNotEnoughSpaceAlert("Whack a Mole"); }},
        {"addressable_remove_cache_alert_title", Model::AddressableRemoveCacheAlert},
    };
    return messages;
}

class PageView : public View {
public:
    bool OnBackPressed() override { return GetParentViewManager()->viewStack.size() > 1; }

    HomeStandIn& home() const { return dynamic_cast<HomeStandIn&>(*GetParentViewManager()); }
};

Task<void> Show(Ref<ViewManager> manager, Model::Model message) {
    const Ref<AlertDialogView> dialog = co_await manager->OpenAlertDialog(message);
    const auto close = [dialog] { Forget(dialog->Close()); };
    message->onTapLeftButton.Subscribe(*dialog, close);
    message->onTapRightButton.Subscribe(*dialog, close);
}

void ChooseNextLanguage() {
    const std::vector<std::string>& locales = Texts().locales();
    const auto present = std::find(locales.begin(), locales.end(), Texts().locale.value());
    Texts().locale.Set(present + 1 < locales.end() ? *(present + 1) : locales.front());
}

void FillPage(PageView& view) {
    KeyboardController& keys = view.object().Add<KeyboardController>();
    const auto reachByKeys = [&](Button& button) {
        keys.buttons.push_back({button, int(keys.buttons.size())});
    };
    AddCourtFloor(view);
    AddLabel(view, {.text = "Zumalo", .size = 92, .place = TopLeft({Look::safeX, Look::safeY})});

    LineLayout& top =
        AddRow(view, {.spacing = Look::buttonGap, .place = TopRight({Look::safeX, Look::safeY})});
    reachByKeys(AddButton(top,
        {.label = Localized("language_name"),
            .icon = "language",
            .kind = ButtonKind::Plain,
            .isSmall = true,
            .name = "Language",
            .onClick = ChooseNextLanguage}));
    reachByKeys(AddRoundButton(top, {.icon = "add", .name = "Next page", .onClick = [&view] {
                                         Forget(view.home().OpenPage(Animated::Yes));
                                     }}));

    ScrollView& list = AddScrollView(
        view, {.padding = {40, 40, 40, 40}, .place = Stretched(Look::safeX, 200, Look::safeX, 0)});
    for (const Message& message : Messages()) {
        Button& button = AddButton(*list.content,
            {.label = Localized(message.titleKey).With("0", "Whack a Mole"),
                .kind = ButtonKind::Quiet,
                .name = message.titleKey,
                .onClick = [&view, make = message.make] { Forget(Show(view.home(), make())); }});
        button.object().Add<AutoScrollOnSelect>();
        reachByKeys(button);
    }
    keys.autoScrollOnSelect = true;
    keys.scrollRect = list;
    keys.scrollPadding = Look::gap;
}

} // namespace

Task<void> HomeStandIn::OpenPage(Animated animated) {
    co_await OpenView(GetTemplate<PageView>().Instantiate(object()), animated);
}

void BuildHomeStandIn(SceneObject& scene) {
    scene.Add("HomeStandIn").Add<HomeStandIn>([](HomeStandIn& home) {
        home.templates = {ViewTemplate<PageView>({.name = "Page"}, FillPage)};
    });
}
