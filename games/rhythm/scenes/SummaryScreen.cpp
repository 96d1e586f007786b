/*
 * Builds the page with the result of a song and hands its parts to a SummaryPageController, which
 * is returned to the caller. AddSummaryPage makes the canvas, the sounds, the floors and a sheet
 * of fixed size; four helpers then place song, numbers, grade and buttons on it and store in the
 * page what it has to fill or listen to. Positions are the middles of elements in the sheet's own
 * coordinates.
 */
#include "games/rhythm/scenes/SummaryScreen.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/Color.h"
#include "engine/render/ShapeLook.h"
#include "engine/render/text/Font.h"
#include "engine/render/text/TextBlock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Look.h"
#include "engine/ui/Place.h"
#include "engine/ui/ShapeImage.h"
#include "foundation/ui/KeyboardController.h"
#include "games/rhythm/art/Covers.h"
#include "games/rhythm/art/MelodrixLook.h"
#include "games/rhythm/art/Sheets.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/scenes/Content.h"
#include "games/rhythm/text/TableNameMethods.h"

#include <string>

namespace Rhythm {

namespace {

constexpr int summaryOrder = 110;

// Returns only the number, because the caption below it does not change once it is set.
Label& AddCount(SceneObject& sheet, float x, const std::string& key) {
    AddLabel(sheet,
        {.text = MelodrixText(key),
            .size = Look::smallText,
            .weight = FontWeight::Bold,
            .place = At({x, 772})});
    return AddLabel(sheet, {.text = "0", .size = Look::clockText, .place = At({x, 690})});
}

void AddSong(SceneObject& sheet, SummaryPageController& page) {
    page.musicJacket = AddCover(sheet, At({370, 450}, {410, 410}));
    page.musicTitle = AddLabel(sheet, {.size = Look::tileText, .place = At({370, 716}, {500, 70})});
    // The box reaches from 120 to 620, inside the dark panel that starts at 96. Longer titles get
    // smaller instead of running into the numbers.
    page.musicTitle->shrinksToFit = true;
    page.musicSubtitle =
        AddLabel(sheet, {.size = Look::smallText, .weight = FontWeight::Bold, .place = At({370, 780})});
}

void AddNumbers(SceneObject& sheet, SummaryPageController& page) {
    page.scoreValue =
        AddLabel(sheet, {.text = "0", .size = 172, .color = Look::sun, .place = At({1036, 380})});
    LineLayout& best = AddRow(sheet, {.spacing = 14, .place = At({1036, 526})});
    AddLabel(best, {.text = MelodrixText("melodrix_best"), .weight = FontWeight::Bold});
    page.highScoreValue = AddLabel(best, {.weight = FontWeight::Bold});
    AddPanel(sheet, {.color = Look::line, .place = At({1220, 600}, {1088, 8})});
    // The three columns are 360 apart, with the middle one at 1220, the center of the line above
    // them.
    page.maxComboValue = AddCount(sheet, 860, "melodrix_longest_combo");
    page.hitValue = AddCount(sheet, 1220, "melodrix_hits");
    page.missValue = AddCount(sheet, 1580, "melodrix_misses");
}

void AddRosette(SceneObject& sheet, SummaryPageController& page) {
    ShapeImage& rosette =
        AddPanel(sheet, {.color = Look::sun, .place = At({1616, 390}, {330, 330}), .name = "Grade"});
    rosette.look = {.kind = ShapeKind::Star, .cornerRadius = 10, .points = 12, .inner = 0.84f};
    // Ring and grade are children of the rosette, so they tilt with it.
    rosette.transform().SetLocalAngle(-10);
    AddPanel(rosette, {.color = white, .place = Center({}, {226, 226})}).look = {
        .kind = ShapeKind::Arc, .thickness = 9};
    page.gradeValue = AddLabel(rosette, {.size = 170, .color = Look::ink});
    // The opacity sits on the rosette and not on the letter, so star, ring and grade fade as one.
    page.gradeCanvasGroup = AddOpacity(rosette);
}

void AddButtons(SceneObject& sheet, SummaryPageController& page) {
    LineLayout& row = AddRow(sheet, {.spacing = Look::buttonGap, .place = At({960, 956})});
    page.retryButton =
        AddButton(row, {.label = Localized("button_play_again"), .icon = "replay", .name = "Again"});
    page.closeButton = AddButton(row,
        {.label = MelodrixText("melodrix_songs"),
            .icon = "close",
            .kind = ButtonKind::Plain,
            .name = "Songs"});
    row.object().Add<KeyboardController>([&](KeyboardController& keys) {
        keys.buttons = {{page.retryButton, 0}, {page.closeButton, 1}};
        // Escape does the same as the button that leads back to the songs.
        keys.onEscapeButton = page.closeButton;
    });
}

} // namespace

SummaryPageController& AddSummaryPage(SceneObject& scene) {
    Canvas& screen = AddScreen(scene, {.name = "Summary", .order = summaryOrder});
    auto& page = screen.object().Add<SummaryPageController>();
    page.audioSource = screen.object().Add<AudioSource>();
    page.scoreCountingClip = MelodrixSound("score-counting");
    page.gradeClip = Sound("star-3");
    page.retryClickClip = Sound("ready");

    // The page starts hidden, with all its parts already in place.
    page.summaryPageCanvasGroup = AddHiddenGroup(screen, "Page");
    SceneObject& root = page.summaryPageCanvasGroup->object();
    page.pageRoot = root;
    // The floors for both modes are made, so that one page can serve either. They come before the
    // sheet and so lie behind it.
    page.backgroundSlash = AddPoolFloor(root, GameModeType::Slash).object();
    page.backgroundCatch = AddPoolFloor(root, GameModeType::Catch).object();

    SceneObject& sheet =
        AddGroup(root, {.place = Center({}, MelodrixLook::sheetSize), .name = "Sheet"}).object();
    // The left edge of the icon, 142 - 46 = 96, is in line with that of the dark panel, 960 - 864
    // = 96. The title starts at 606 - 400 = 206, just right of the icon.
    page.pageTitleIcon = AddPicture(sheet, {.place = At({142, 106}, {92, 92})});
    page.pageTitle = AddLabel(sheet,
        {.size = Look::headingText,
            .alignment = HorizontalAlignment::Left,
            .place = At({606, 106}, {800, 100})});
    // Added before the song, the numbers and the rosette, which lie on top of it.
    AddPanel(sheet,
        {.color = Look::ink, .cornerRadius = Look::dialogRadius, .place = At({960, 515}, {1728, 650})});
    AddSong(sheet, page);
    AddNumbers(sheet, page);
    AddRosette(sheet, page);
    AddButtons(sheet, page);
    return page;
}

} // namespace Rhythm
