/*
 * Shows two ways to get the picture onto a television, a card for the cable and one for mirroring,
 * with buttons for more help and for products. The template builds the cards and hands their
 * labels and device pictures to the view; OnStart then fills in what depends on the device and the
 * language. Taps are published through the view model or open a web address, and are reported to
 * analytics.
 */
#include "home/settings/TVHelpView.h"

#include "engine/text/Localization.h"
#include "engine/text/LocalizedString.h"
#include "engine/ui/interaction/Selection.h"
#include "foundation/analytics/HomeEvents.h"
#include "foundation/tiles/TileArt.h"
#include "foundation/ui/ViewTemplate.h"
#include "home/WebAddresses.h"
#include "home/settings/SettingsPage.h"
#include "home/settings/TvProduct.h"

#include <algorithm>

void TVHelpView::OnStart() {
    const bool isPhone = DeviceTypeChecker::IsPhoneSized(); // a long screen may be a wide display
    // The word for the device is translated too, so it and the sentence around it are looked up
    // again together when the language changes. The mirror text has no such word and can simply
    // follow its key.
    Texts().locale.Subscribe(*this, [this, isPhone](const std::string&) {
        const std::string device = Localized(isPhone ? "phone" : "tablet").Text();
        cableLabel->SetText(Localized("tv_help_cable").With("device", device).Text());
    });
    mirrorLabel->Follow(Localized("tv_help_mirror_android"));
    // The template has put a laptop into both cards, because it does not ask what device this is.
    // Here a phone gets its own icon.
    for (const Ref<UIImage>& image : deviceImages)
        image->picture = Picture(isPhone ? "icons/mobile-phone" : "icons/laptop");
    if (const auto buttons = object().FindAllInChildren<Button>(); !buttons.empty())
        Select(buttons.back()->object()); // the main one, or else the way back
    Analytics::VisitTVHelp();
}

// The template leaves viewModel unset, so whoever shows the view has to provide it before this
// button or the close button is tapped.
void TVHelpView::OnTapViewProductsButton() {
    viewModel->onTapViewProducts.Publish();
    Analytics::DidTapSeeProducts();
}

void TVHelpView::OnTapLearnMore() {
    // The fragment is appended as it is, so faqAddress must not bring one of its own. AddButtons
    // leaves this button out when the address is empty.
    OpenAddress(WebAddresses::Current().faqAddress + "#connect-tv");
    Analytics::DidTapTVHelpLearnMore();
}

// ---- How it looks ------------------------------------------------------------------------------------

static constexpr float pageInside = 52;
static constexpr float artHeight = 330;
// Both drawings share these centers with the figures in AddWay, so a figure that moves takes its
// end of the cable along.
static constexpr glm::vec2 deviceCenter {185, 205}, televisionCenter {650, 170};

static void DrawCable(ElementParent art) {
    constexpr float width = 16;
    // With the centers above the points are (185, 235), (380, 235), (460, 190) and (650, 190):
    // level, rising, then level again.
    const glm::vec2 points[] {
        deviceCenter + glm::vec2(0, 30), {380, 235}, {460, 190}, televisionCenter + glm::vec2(0, 20)};
    // Starts at 1 because a stroke needs the point before it, so four points give three strokes.
    for (std::size_t index = 1; index < std::size(points); ++index)
        TileArt::AddStroke(art, points[index - 1], points[index], width, Look::sun);
}

static void DrawWaves(ElementParent art) {
    constexpr float shareOfCircle = 0.2f, toTheRight = 0.25f;
    // The arcs share the center (310, 190). For radius 60 the square starts at (250, 130) and is
    // 120 wide, so that its right edge lies at 370; the other two reach 415 and 460.
    for (const float radius : {60.0f, 105.0f, 150.0f}) {
        ShapeImage& wave = AddPanel(art,
            {.color = Look::sun,
                .place = TopLeft(glm::vec2(310, 190) - radius, glm::vec2(2 * radius)),
                .name = "Wave"});
        // Angles are shares of a full circle. A length of 0.2 is 72 degrees, and starting at 0.25
        // - 0.1 = 0.15 puts the middle of the arc exactly to the right, towards the television.
        wave.look = {.kind = ShapeKind::Arc,
            .thickness = 16,
            .start = toTheRight - shareOfCircle / 2,
            .length = shareOfCircle};
    }
}

// Returns the label for its text.
static Label& AddWay(TVHelpView& view, ElementParent grid, const Color& floor, const char* titleKey,
    const TileArt::Draw& drawConnection) {
    ShapeImage& card = AddPanel(grid, {.color = floor, .cornerRadius = Look::tileRadius, .name = titleKey});
    UIRectangle& art = AddGroup(card, {.place = TopStrip(artHeight), .name = "Art"});
    drawConnection(art);
    view.deviceImages.emplace_back(TileArt::AddFigure(art, "laptop", deviceCenter, 220));
    TileArt::AddFigure(art, "television", televisionCenter, 280);
    AddLabel(card,
        {.text = Localized(titleKey), .size = Look::tileText, .place = TopLeft({pageInside, artHeight})});
    // Begins at 330 + 80 = 410, which leaves the title 80 below the art. The cell is 680 high, so
    // a long translation has to shrink to fit the rest.
    Label& text = AddLabel(card,
        {.text = "",
            .weight = FontWeight::Bold,
            .alignment = HorizontalAlignment::Left,
            .place = Stretched(pageInside, artHeight + 80, pageInside, Look::gap),
            .name = "Text"});
    text.verticalAlignment = VerticalAlignment::Top;
    text.shrinksToFit = true;
    return text;
}

// The order matters: OnStart selects the last button it finds, so the one for products comes after
// the one for help. Either may be missing, the first without a help address, the second when no
// listed product suits this device.
static void AddButtons(TVHelpView& view, ElementParent list) {
    LineLayout& row = AddRow(list, {.spacing = 40, .padding = {.top = Look::gap / 2}, .name = "Buttons"});
    if (!WebAddresses::Current().faqAddress.empty())
        AddButton(row,
            {.label = Localized("tv_help_learn_more"),
                .kind = ButtonKind::Plain,
                .isSmall = true,
                .onClick = [&view] { view.OnTapLearnMore(); }});
    if (std::ranges::any_of(ReadTvProducts(), &TvProduct::SuitsThisDevice))
        AddButton(row, {.label = Localized("tv_help_see_products"), .isSmall = true, .onClick = [&view] {
                            view.OnTapViewProductsButton();
                        }});
}

Template<TVHelpView> TVHelpView::StandardTemplate() {
    return ViewTemplate<TVHelpView>({.name = "TVHelpView"}, [](TVHelpView& view) {
        LineLayout& list =
            SettingsPage::Add(view, Localized("settings_tv_help"), [&view] { view.OnTapCloseButton(); });
        GridLayout& ways = SettingsPage::AddCells(list, {SettingsPage::cardWidth, 680}, "Ways");
        // The labels returned here must be stored before OnStart runs, which writes their texts.
        view.cableLabel = AddWay(view, ways, Look::pool, "tv_help_cable_title", DrawCable);
        view.mirrorLabel = AddWay(view, ways, Look::mat, "tv_help_mirror_title", DrawWaves);
        AddButtons(view, list);
    });
}
