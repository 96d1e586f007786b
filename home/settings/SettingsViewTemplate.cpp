// How the settings look: two cards with choices, two tiles that lead to help, and small links to the web.

#include "engine/text/Localization.h"
#include "engine/text/LocalizedString.h"
#include "foundation/platform/OpenLink.h"
#include "foundation/tiles/TileArt.h"
#include "foundation/ui/ViewTemplate.h"
#include "foundation/ui/widgets/Switch.h"
#include "home/WebAddresses.h"
#include "home/settings/SettingsPage.h"
#include "home/settings/SettingsView.h"
#include "home/settings/SupportMail.h"

using SettingsPage::cardWidth;

// The space between the edge of a card and its rows, and to the left of a help tile's label.
static constexpr float inside = 44;

// ---- Choices -----------------------------------------------------------------------------------------

// Returns the row at its right end, for what is chosen.
static LineLayout& AddCard(ElementParent grid, const char* sign, const char* textKey) {
    // The panel is named by its text key, so the language card can be found in the scene as
    // "settings_language".
    ShapeImage& card =
        AddPanel(grid, {.color = Look::line, .cornerRadius = Look::tileRadius, .name = textKey});
    LineLayout& title = AddRow(card, {.spacing = 22, .place = MiddleLeft({inside, 0}), .name = "Title"});
    AddSign(title, {.sign = sign});
    AddLabel(title, {.text = Localized(textKey), .alignment = HorizontalAlignment::Left});
    return AddRow(card, {.spacing = 22, .place = MiddleRight({inside, 0}), .name = "Choice"});
}

// Adds one toggle for each locale, in the order of the locales. SettingsView::SetUpLanguages
// relies on both: it pairs them by index and gives up when the numbers differ. It also fills in
// the labels, which are empty here.
static void AddLanguages(SettingsView& view, ElementParent grid) {
    LineLayout& row = AddCard(grid, "language", "settings_language");
    for (const std::string& locale : Texts().locales()) {
        ShapeImage& disc = AddPanel(
            row, {.color = Look::ink, .place = Center({}, glm::vec2(Look::roundButtonSize)), .name = locale});
        Toggle& toggle = disc.object().Add<Toggle>();
        toggle.shownWhenOn = AddPanel(disc, {.color = Look::sun, .name = "On"}).object();
        AddLabel(disc, {.text = "", .place = Stretched(), .name = "Text"});
        view.languageToggles.emplace_back(toggle);
    }
}

static void AddSaveVideo(SettingsView& view, ElementParent grid) {
    LineLayout& row = AddCard(grid, "video", "settings_save_videos");
    // Without an address there would be nothing to open, so the button is left out.
    if (!WebAddresses::Current().privacyInformationAddress.empty())
        AddRoundButton(row, {.icon = "information", .size = 80, .name = "About videos", .onClick = [&view] {
                                 view.OnTapSaveHighlightVideoInfoButton();
                             }});
    Toggle& toggle = AddToggle(row, {.name = "Keep videos"});
    toggle.shownWhenOff->Find<ShapeImage>()->color = Look::ink; // on the colour that it has elsewhere
    // The switch sits on the toggle's own object. It is what SetViewModel connects to the stored
    // choice, so this field must be set before the view gets its model.
    view.toggleSwtich = toggle.object().Add<Switch>();
}

// ---- Help --------------------------------------------------------------------------------------------

// Returns the place of its figures.
static UIRectangle& AddHelpTile(
    ElementParent grid, const Color& floor, const char* textKey, std::function<void()> onClick) {
    Button& tile = AddTile(grid, {.color = floor, .name = textKey, .onClick = std::move(onClick)});
    UIRectangle& lines = AddGroup(tile, {.place = TopLeft({}, TileArt::size), .name = "Lines"});
    TileArt::FloorLines(lines, floor);
    // The lines are laid out at the size of the art and then scaled to the width of the card, by
    // the same factor in each direction to keep their angles. Art 425 wide, for example, would be
    // doubled for a card of 850.
    lines.transform().SetLocalScale(glm::vec3(cardWidth / TileArt::size.x));
    // Unlike the lines, this group is not scaled, so figures are placed in the art's own units,
    // from the tile's top right corner.
    UIRectangle& art = AddGroup(tile, {.place = TopRight({}, TileArt::size), .name = "Art"});
    tile.label = AddLabel(
        tile, {.text = Localized(textKey), .size = Look::tileText, .place = BottomLeft({inside, 32})});
    return art;
}

static void AddHelp(SettingsView& view, ElementParent list) {
    // The cells are as high as the art, so the unscaled figures have its full height.
    GridLayout& grid = SettingsPage::AddCells(list, {cardWidth, TileArt::size.y}, "Help");
    UIRectangle& video =
        AddHelpTile(grid, Look::grass, "settings_watch_setup_video", [&view] { view.OnWatchVideo(); });
    TileArt::AddFigure(video, "clapper-board", {130, 150}, 170, -12);
    TileArt::AddFigure(video, "person-cartwheeling", {380, 180}, 280);
    UIRectangle& television = AddHelpTile(grid, Look::pool, "settings_tv_help", [&view] { view.OnTVHelp(); });
    TileArt::AddFigure(television, "laptop", {130, 160}, 170, -8);
    TileArt::AddFigure(television, "television", {380, 175}, 280, 5);
}

// ---- Links -------------------------------------------------------------------------------------------

// "example.org" of "https://www.example.org/zumalo"
static std::string SiteOf(std::string address) {
    for (const std::string_view prefix : {"https://", "http://", "www."})
        if (address.starts_with(prefix))
            address.erase(0, prefix.size());
    // Without a slash, find returns npos and the whole rest is kept.
    return address.substr(0, address.find('/'));
}

static void AddLink(
    ElementParent grid, const char* sign, const TextSource& text, std::function<void()> onClick) {
    // A pill is no button by itself, so its surface is given one, along with the pill's label. The
    // button is the subscriber to its own click, since there is no other component at hand.
    const Pill pill = AddPill(grid, {.text = text, .icon = sign, .background = Look::line});
    Button& button = pill.surface->object().Add<Button>();
    button.label = pill.label;
    button.clicked.Subscribe(button, std::move(onClick));
}

static void AddPageLink(
    ElementParent grid, const char* sign, const TextSource& text, const std::string& address) {
    // The handler keeps its own copy of the address, because a caller's string may be gone by the
    // time of the click, as those of the loop in AddLinks are.
    if (!address.empty())
        AddLink(grid, sign, text, [address] { OpenAddress(address); });
}

// Returns a reference to one of its arguments, so both must outlive the result; here they are
// fields of the shared addresses. If both are empty, so is the result, and AddPageLink adds
// nothing.
static const std::string& RegionalOr(const std::string& regional, const std::string& general) {
    return regional.empty() ? general : regional;
}

static void AddLinks(SettingsView& view, ElementParent list) {
    const WebAddresses& addresses = WebAddresses::Current();
    // Two of these cells and a gap are as wide as a card: 2 * (850 - gap) / 2 + gap = 850. With
    // that gap between cells, four links fit below two cards, and two below one on an upright
    // screen.
    GridLayout& grid = SettingsPage::AddCells(list, {(cardWidth - Look::gap) / 2, 84}, "Links");
    // Questions and support go through the view, which reports the tap as well; the page links
    // below only open their address.
    if (!addresses.faqAddress.empty())
        AddLink(grid, "help", Localized("settings_faqs"), [&view] { view.OnOpenFAQs(); });
    if (SupportMail::HasAddress())
        AddLink(grid, "mail", Localized("settings_contact_support"), [&view] { view.OnContactSupport(); });
    // Keys cannot reach the links of the footer, so its pages have buttons where there are no regional ones.
    AddPageLink(grid, "lock", Localized("settings_privacy_policy"),
        RegionalOr(addresses.regionalPrivacyPolicyAddress, addresses.privacyPolicyAddress));
    AddPageLink(grid, "list", Localized("settings_terms_of_use"),
        RegionalOr(addresses.regionalTermsOfUseAddress, addresses.termsOfUseAddress));
    // The list holds copies of the three addresses for the length of the loop. Each button is
    // titled with its site, and empty addresses are skipped.
    for (const std::string& page :
        {addresses.firstSocialAddress, addresses.secondSocialAddress, addresses.thirdSocialAddress})
        AddPageLink(grid, "link", SiteOf(page), page);
    // With no address at all the grid has no children and is switched off.
    grid.object().SetActive(!grid.object().children().empty());
}

// The calls below add to the list in the order in which its parts appear. They also set the fields
// that SettingsView works with: the language toggles, the switch and the footer.
Template<SettingsView> SettingsView::StandardTemplate() {
    return ViewTemplate<SettingsView>({.name = "SettingsView"}, [](SettingsView& view) {
        LineLayout& list =
            SettingsPage::Add(view, Localized("button_settings"), [&view] { view.OnTapCloseButton(); });
        GridLayout& choices = SettingsPage::AddCells(list, {cardWidth, 170}, "Choices");
        AddLanguages(view, choices);
        AddSaveVideo(view, choices);
        AddHelp(view, list);
        AddLinks(view, list);
        // Empty until SettingsView::ShowFooter writes the version and the links.
        view.footer = AddLabel(
            list, {.text = "", .size = Look::smallText, .weight = FontWeight::Bold, .name = "Footer"});
        view.footer->object().Add<OpenLink>();
    });
}
