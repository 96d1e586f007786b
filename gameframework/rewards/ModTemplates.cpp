/*
 * Builds the three screens on which the player sees and picks mods: the landing view with a strip
 * of cards, the grid of tiles, and the dialog for one mod. The code here creates the elements,
 * stores them in the fields of the views and connects taps to the views' methods; texts and
 * pictures that depend on a mod start empty. Cards and tiles are handed over as templates, so the
 * strip and the grid are built without any. Each screen is filled by one function, which
 * ViewTemplate receives at the end.
 */
#include "gameframework/rewards/ModTemplates.h"

#include "engine/ui/interaction/ArrowNavigation.h"
#include "engine/ui/interaction/Selection.h"
#include "foundation/configuration/Utils.h"
#include "foundation/ui/ViewTemplate.h"
#include "foundation/ui/scaling/PlaceByOrientation.h"
#include "foundation/ui/scaling/WholeScreenScaler.h"
#include "gameframework/rewards/RewardArt.h"
#include "gameframework/views/GameBackground.h"
#include "gameframework/views/landing/mods/ModDetailsView.h"
#include "gameframework/views/landing/mods/ModSelectionView.h"
#include "progression/GameLandingView.h"
#include "progression/landing/ModSelectionScrollView.h"

using namespace RewardArt;

namespace {

constexpr Color disabledButton = Color::Hex(0xB9B5D6);
constexpr glm::vec2 safeEdge(Look::safeX, Look::safeY);

void MakeNavigable(View& view) {
    view.object().Add<WholeScreenScaler>();
    view.object().Add<ArrowNavigation>();
}

// Makes a whole card act as a button. The subscription belongs to the button itself, so it needs
// no other owner.
Button& MakePressable(SceneObject& card, std::function<void()> onClick) {
    Button& button = card.Add<Button>();
    button.growsWhenSelected = false;
    button.clicked.Subscribe(button, std::move(onClick));
    return button;
}

// ---- The strip before a game -------------------------------------------------------------------------

constexpr float groundHeight = 320;
constexpr float stripMargin = 64; // for the tick and the focus ring

// A card has a locked and an unlocked side, both built at once. The tile gets each side as one
// object and can switch between them without touching single elements.
void AddLockedSide(ModSelectionScrollTileView& tile) {
    UIRectangle& side = AddGroup(tile, {.name = "Locked"});
    AddFigure(
        AddCardGround(side, Look::line, groundHeight), Picture("icons/locked"), Center({}, glm::vec2(190)));
    tile.lockedView = side.object();
    // Bar and text share one place, so the progress is written on the bar.
    const Place bar = BottomStrip(64, 32, 40);
    tile.durableProgress = AddBar(side, Look::sun, Look::paper, bar);
    tile.durableProgressText = AddLine(side, "", Look::bodyText, Look::ink, bar);
}

void AddUnlockedSide(ModSelectionScrollTileView& tile) {
    UIRectangle& side = AddGroup(tile, {.name = "Unlocked"});
    tile.unlockedView = side.object();
    tile.icon = AddFigure(side, {}, TopCenter({0, 53}, glm::vec2(250)));
    tile.consumableCountText = AddLine(side, "", Look::tileText, Look::ink, BottomStrip(80, 24, 20));
    // The object that holds the count text, so switching the state also switches the text.
    tile.consumableState = tile.consumableCountText->object();
    tile.infoButton = AddRoundButton(
        side, {.icon = "information", .size = 76, .place = TopRight({28, 28}), .onClick = [&tile] {
                   tile.OnTapInfo();
               }});

    // The negative offsets push the tick 30 to the left of the card and 40 above it. The strip's
    // margin of 64 and its spacing of 44 leave room for that.
    ShapeImage& tick = AddDisc(side, Look::lime, TopLeft({-30, -40}, glm::vec2(124)));
    AddSign(tick, {.sign = "check", .size = 92, .color = Look::ink});
    PopIn(tick);
    tile.appliedModIcon = tick.object();
}

ModSelectionScrollTileView& BuildCard(SceneObject& object) {
    ShapeImage& card = MakeCard(object, cardSize);
    ModSelectionScrollTileView& tile = object.Add<ModSelectionScrollTileView>();
    // The lambda refers to the tile by reference. That works because button and tile are
    // components of the same object.
    MakePressable(object, [&tile] { tile.OnTapMod(); });
    tile.background = card;
    tile.iconBackground = AddCardGround(card, Look::grass, groundHeight);
    // Lies outside both sides, so the title stays when the card changes between locked and
    // unlocked.
    tile.title = AddLine(card, "", Look::tileText, Look::ink, BottomStrip(80, 104, 20));
    AddLockedSide(tile);
    AddUnlockedSide(tile);
    return tile;
}

ModSelectionScrollView& AddStrip(ElementParent parent, float y) {
    // The width is 0 because the anchors below run from 0 to 1: the strip is as wide as its
    // parent, plus nothing. The height adds the margin above and below the card.
    const glm::vec2 size(0, cardSize.y + 2 * stripMargin);
    ScrollView& scroll = AddScrollView(parent,
        {.isHorizontal = true,
            .snapsToItems = true,
            .spacing = 44,
            .padding = {Look::safeX, stripMargin, Look::safeX, stripMargin},
            .place = {{0, 0.5f}, {1, 0.5f}, {0.5f, 0.5f}, {0, y}, size},
            .name = "Mods"});
    ModSelectionScrollView& strip = scroll.object().Add<ModSelectionScrollView>();
    // BuildCard runs once for each card that is made from this template, on a fresh object.
    strip.tileTemplate = {"Mod", BuildCard};
    strip.scrollView = scroll;
    strip.tileContainer = scroll.content;
    return strip;
}

// PlaceBy takes the place for a wide screen first and the one for an upright screen second, here
// and in the other functions.
void AddTitleAndFigure(GameLandingView& view) {
    UIRectangle& figure = AddGroup(view, {.name = "Figure"});
    // On a wide screen the pivot is the lower right corner: the figure ends 170 from the right
    // edge and stands 270 above the middle. Upright, it is centred and larger, 420 instead of 260.
    PlaceBy(figure, {{1, 0.5f}, {1, 0.5f}, {1, 0}, {-170, 270}, glm::vec2(260)},
        Center({0, 480}, glm::vec2(420)));
    view.backgroundImage = AddPicture(figure, {});
    view.backgroundImageAspectRatioFitter = view.backgroundImage->object().Add<AspectRatioFitter>();

    UIRectangle& title = AddGroup(view, {.name = "Title"});
    // The upright screen is narrower, so the title gets 780 instead of 1200. Its upper left corner
    // stays, to the right of the close button.
    PlaceBy(title, TopLeft({240, 26}, {1200, 160}), TopLeft({240, 26}, {780, 160}));
    view.titleImage = AddPicture(title, {});
    view.titleImageAspectRatioFitter = view.titleImage->object().Add<AspectRatioFitter>();
    // Fills the same box as the title image, so either can stand for the title.
    view.titleText = AddLine(title, "", Look::scoreText, white, Stretched());
    view.titleText->style.alignment = HorizontalAlignment::Left;
}

void FillLanding(GameLandingView& view) {
    MakeNavigable(view);
    view.floor = AddGameBackground(view, WithFigure::No).floor;
    AddTitleAndFigure(view);
    view.modSelectionScrollView = AddStrip(view, 10);
    // The size of 1 by 1 is provisional; PlaceBy sets the real one below, once the text wraps.
    view.descriptionText = AddLine(view, "", Look::bodyText, white, Center({}, {1, 1}));
    view.descriptionText->style.weight = FontWeight::Bold;
    view.descriptionText->isWrapped = true;
    // The narrower upright place is more than twice as high, 140 instead of 60, for the additional
    // lines.
    PlaceBy(*view.descriptionText, Center({0, -316}, {1700, 60}), Center({0, -380}, {900, 140}));
    AddRoundButton(view, {.icon = "close", .place = TopLeft(safeEdge), .name = "Close", .onClick = [&view] {
                              view.OnTapClose();
                          }});
    Button& play = AddButton(
        view, {.label = Localized("play_button"), .icon = "play", .name = "Play", .onClick = [&view] {
                   view.OnTapPlay();
               }});
    PlaceBy(play, Center({0, -432}, {0, Look::buttonHeight}), Center({0, -580}, {0, Look::buttonHeight}));
    // Gives play the first selection, so that it can be pressed without moving there by arrow
    // keys.
    Select(play.object());
}

// ---- The grid ----------------------------------------------------------------------------------------

constexpr glm::vec2 tileSize(300, 400);

ModSelectionTileView& BuildTile(SceneObject& object) {
    constexpr float pictureHeight = 200;
    ShapeImage& card = MakeCard(object, tileSize);
    card.look.outline = 2 * edge;
    ModSelectionTileView& tile = object.Add<ModSelectionTileView>();
    // Unlike the card in the strip, this tile also keeps its button.
    tile.button = MakePressable(object, [&tile] { tile.OnTapModTile(); });
    tile.backgroundMpImage = card;

    ShapeImage& ground = AddCardGround(card, Look::pool, pictureHeight);
    tile.tileImage = AddFigure(ground, {}, Center({}, glm::vec2(160)));
    // Covers the picture with the same rounded corners. The lock is a child of the veil, so
    // switching lockOverlay shows or hides both.
    ShapeImage& veil = AddPanel(ground,
        {.color = Look::line.WithAlpha(0.8f), .cornerRadius = ground.look.cornerRadius, .name = "Locked"});
    AddFigure(veil, Picture("icons/locked"), Center({}, glm::vec2(110)));
    tile.lockOverlay = veil.object();

    tile.nameText = AddLine(card, "", Look::bodyText, Look::ink, BottomStrip(56, 120, 16));
    tile.consumableTypeText = AddLine(card, "", Look::smallText, Look::line, BottomStrip(44, 78, 16));
    tile.consumableTypeText->style.weight = FontWeight::Bold;
    // Shared by the progress bar and the count, which is added after it.
    const Place bar = BottomStrip(50, 20, 24);
    tile.progressMpImage =
        AddProgressBar(card, {.color = Look::sun, .trackColor = Look::paper, .place = bar});
    tile.countText = AddLine(card, "", Look::smallText, Look::ink, bar);
    return tile;
}

LineLayout& AddButtonRow(ElementParent parent, const char* name) {
    constexpr float inside = 20;
    return AddRow(
        parent, {.background = Look::ink, .padding = {inside, inside, inside, inside}, .name = name});
}

// Returns the button's graphic, not the button, because the views keep that for the colour of the
// use button. A button without a Graphic on its own object would break the dereference.
Graphic& AddUseButton(ElementParent parent, std::function<void()> onClick) {
    const Button& button = AddButton(parent,
        {.label = Localized("mods_use"), .isSmall = true, .name = "Use", .onClick = std::move(onClick)});
    return *button.object().Find<Graphic>();
}

void AddPopUpButtons(ModSelectionView& view) {
    // The pivot is the middle of the upper edge, so the column hangs down from whatever point it
    // is placed at.
    const Place hanging {.pivot = {0.5f, 1}};
    LineLayout& column = AddColumn(view, {.spacing = 8, .place = hanging, .name = "Buttons"});
    // Starts hidden, as no tile has been chosen yet.
    column.object().SetActive(false);
    view.buttonContainer = column.object();

    LineLayout& normal = AddButtonRow(column, "Normal");
    view.normalButtonsContainer = normal.object();
    view.useButton = AddUseButton(normal, [&view] { view.OnTapUseModButton(); });
    const Button& remove = AddButton(normal,
        {.label = Localized("mods_remove"),
            .kind = ButtonKind::Plain,
            .isSmall = true,
            .name = "Remove",
            .onClick = [&view] { view.OnTapRemoveModButton(); }});
    view.removeButton = remove.object().Find<Graphic>();

    // Makes the round buttons from an icon and a method of the view. std::bind stores the address
    // of the view, so the handlers do not depend on this local lambda, but the view must outlive
    // its buttons.
    const auto addRound = [&view](ElementParent row, const char* icon,
                              void (ModSelectionView::*tap)()) -> Button& {
        return AddRoundButton(row,
            {.icon = icon,
                .kind = ButtonKind::Plain,
                .size = Look::smallButtonHeight,
                .onClick = std::bind(tap, &view)});
    };
    view.infoButton = addRound(normal, "information", &ModSelectionView::OnTapInfoButton);

    LineLayout& debug = AddButtonRow(column, "Debug");
    // Decided once, when the screen is built: the row that changes counts and locks is off in
    // production. The buttons exist either way.
    debug.object().SetActive(!Utils::isProduction());
    view.debugButtonsContainer = debug.object();
    addRound(debug, "subtract", &ModSelectionView::OnTapDevDecreaseCountButton);
    addRound(debug, "add", &ModSelectionView::OnTapDevIncreaseCountButton);
    addRound(debug, "lock", &ModSelectionView::OnTapDevToggleUnlockButton);
}

void FillSelection(ModSelectionView& view) {
    MakeNavigable(view);
    // The background comes with its own floor colour, which is replaced here.
    AddGameBackground(view, WithFigure::No).floor->color = Look::mat;
    AddLine(view, Localized("mods_title"), Look::scoreText, white, TopCenter({0, 26}, {640, 160}));
    AddLine(view, Localized("mods_how_to_win"), Look::bodyText, white, TopCenter({0, 180}, {960, 60}))
        .style.weight = FontWeight::Bold;
    AddRoundButton(view, {.icon = "back", .place = TopLeft(safeEdge), .name = "Close", .onClick = [&view] {
                              view.OnClosePressed();
                          }});
    GridLayout& grid = AddGrid(view, {.cellSize = tileSize, .spacing = glm::vec2(52), .name = "Mods"});
    grid.horizontalAlignment = HorizontalAlignment::Center;
    // The upper margins of 280 and 260 keep the grid below the heading, whose second line ends at
    // 180 + 60 = 240. Below there is no margin, so the grid can use the screen down to its edge.
    PlaceBy(grid, Stretched(Look::safeX, 280, Look::safeX, 0), Stretched(Look::safeX, 260, Look::safeX, 0));
    view.tileContainer = grid.object();
    view.tileTemplate = {"Mod", BuildTile};
    view.disabedUseButtonColor = disabledButton;
    AddPopUpButtons(view);
}

// ---- One mod -----------------------------------------------------------------------------------------

void FillDetails(ModDetailsView& view) {
    constexpr float width = 960;
    MakeNavigable(view);
    LineLayout& dialog = AddDialog(view, {.width = width});
    view.gameNameText = AddLabel(dialog, {.text = "", .size = Look::smallText, .color = Look::line});
    ShapeImage& ground = AddPanel(dialog, {.color = Look::pool, .place = Center({}, glm::vec2(320))});
    view.tileImage = AddFigure(ground, {}, Center({}, glm::vec2(240)));
    view.modNameText = AddLabel(dialog, {.text = "", .size = Look::headingText, .color = Look::ink});
    view.descriptionText = AddLabel(dialog, {.text = "", .weight = FontWeight::Bold, .color = Look::ink});

    LineLayout& buttons = AddRow(dialog, {.spacing = Look::buttonGap});
    view.closeButton = AddRoundButton(
        buttons, {.icon = "close", .size = Look::smallButtonHeight, .name = "Close", .onClick = [&view] {
                      view.OnClosePressed();
                  }});
    // The same button as in the grid's pop-up, here bound to the method of this view.
    view.useButton = AddUseButton(buttons, [&view] { view.OnTapUseModButton(); });
    view.disabedUseButtonColor = disabledButton;
}

} // namespace

Template<GameLandingView> GameLandingTemplate() {
    return ViewTemplate<GameLandingView>({.name = "GameLandingView"}, FillLanding);
}

Template<ModSelectionView> ModSelectionTemplate() {
    return ViewTemplate<ModSelectionView>({.name = "ModSelectionView"}, FillSelection);
}

Template<ModDetailsView> ModDetailsTemplate() {
    return ViewTemplate<ModDetailsView>({.name = "ModDetailsView"}, FillDetails);
}
