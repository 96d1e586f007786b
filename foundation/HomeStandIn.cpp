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

// Numbered row by row, three in each: the keys go up and down by three.
constexpr int columns = 3;

void AddMessageTiles(PageView& view, KeyboardController& keys) {
    constexpr Color floors[] {Look::clay, Look::grass, Look::mat, Look::pool, Look::magenta};
    constexpr float margin = 40;
    const float width = (1920 - 2 * Look::safeX - 2 * margin - (columns - 1) * Look::gap) / columns;
    ScrollView& list = AddScrollView(view,
        {.padding = {margin, margin, margin, margin}, .place = Stretched(Look::safeX, 180, Look::safeX, 0)});
    GridLayout& grid =
        AddGrid(*list.content, {.cellSize = {width, 300}, .columns = columns, .place = Center()});
    for (const Message& message : Messages()) {
        const int number = int(grid.object().children().size());
        Button& tile = AddTile(grid,
            {.color = floors[number % std::size(floors)],
                .name = message.titleKey,
                .onClick = [&view, message] { Forget(Show(view.home(), message.make())); }});
        AddLabel(tile,
            {.text = Localized(message.titleKey).With("0", "Whack a Mole"),
                .size = Look::bodyText,
                .place = Stretched(Look::gap)});
        tile.object().Add<AutoScrollOnSelect>();
        keys.buttons.push_back({tile, columns + number});
    }
    keys.autoScrollOnSelect = true;
    keys.scrollRect = list;
    keys.scrollPadding = margin;
}

void FillPage(PageView& view) {
    AddCourtFloor(view);
    AddLabel(view, {.text = "Zumalo", .size = 92, .place = TopLeft({Look::safeX, Look::safeY})});
    LineLayout& top =
        AddRow(view, {.spacing = Look::buttonGap, .place = TopRight({Look::safeX, Look::safeY})});
    Button& language = AddButton(top,
        {.label = Localized("language_name"),
            .icon = "language",
            .kind = ButtonKind::Plain,
            .isSmall = true,
            .name = "Language",
            .onClick = ChooseNextLanguage});
    Button& nextPage = AddRoundButton(
        top, {.icon = "next", .kind = ButtonKind::Plain, .name = "Next page", .onClick = [&view] {
                  Forget(view.home().OpenPage(Animated::Yes));
              }});

    KeyboardController& keys = view.object().Add<KeyboardController>();
    keys.buttons = {{language, 0}, {nextPage, 1}};
    keys.selectWithSortOrder = true;
    keys.verticalButtonDelta = columns;
    AddMessageTiles(view, keys);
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
