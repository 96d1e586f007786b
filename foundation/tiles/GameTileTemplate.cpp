/*
 * Builds the visible parts of a tile and hands them to the GameTile that drives them later. The
 * game's own fill function runs first, because name, colours, title and badges are read from the
 * tile while the parts are made. Then come the art, the title with the download display, the
 * badges and the details strip, which starts hidden.
 */
#include "foundation/tiles/GameTileTemplate.h"

#include "foundation/catalogue/ActivityBase.h"
#include "foundation/tiles/GameTileAddressableUIContainer.h"

namespace {

constexpr float inside = 36;
constexpr float badgeMargin = 20;
constexpr float stripHeight = 119;

void AddArt(GameTile& tile, ElementParent surface, const TileArt::Draw& draw) {
    const Place upperRight = TopRight({}, TileArt::size);
    // The lines have a group of their own, so ShowMetadata can shrink the art while the floor
    // keeps its size.
    TileArt::FloorLines(AddGroup(surface, {.place = TopLeft({}, TileArt::size), .name = "Lines"}),
        tile.primaryGame()->floorColor);
    tile.art = AddGroup(surface, {.place = upperRight, .name = "Art"});
    draw(*tile.art);
}

bool CanBePlayedAlone(const std::shared_ptr<ActivityBase>& game) {
    // One game is ruled out by its id, whatever the check for two-player games says of it.
    return !GameIdMethods::IsTwoPlayerGame(game->id) && game->id != GameId::JambooParty;
}

// "2P" if it takes two, else how many may play: "1–2".
std::string PlayersOf(const GameTile& tile) {
    if (std::none_of(tile.games.begin(), tile.games.end(), CanBePlayedAlone))
        return "2P";
    // The upper number is at least 2: a tile left at the default maximum of 1 shows "1–2", one
    // with 6 shows "1–6".
    return "1–" + std::to_string(std::max(2, tile.maxNumberOfPlayers));
}

void AddBadges(GameTile& tile, ElementParent surface) {
    const ActivityBase& game = *tile.primaryGame();
    LineLayout& row =
        AddRow(surface, {.spacing = 10, .place = TopLeft(glm::vec2(badgeMargin)), .name = "Badges"});
    // Both pills are made whatever the state of the tile. It keeps their objects, so they can be
    // switched later.
    const Pill comingSoon = AddPill(row,
        {.text = tile.localizedTeaserLabelText,
            .color = game.playButtonTextColor,
            .background = game.playButtonColor,
            .name = "Coming soon"});
    tile.comingSoonIcon = comingSoon.surface->object();
    tile.comingSoonText = comingSoon.label;
    tile.twoPlayerIcon =
        AddPill(row, {.text = PlayersOf(tile), .icon = "two", .background = Look::ink}).surface->object();
}

// Below the title, which makes room for it.
GameTileAddressableUIContainer& AddDownload(ElementParent column, SceneObject& veil) {
    constexpr float barHeight = 26;
    LineLayout& download = AddColumn(column,
        {.spacing = 14, .horizontal = HorizontalAlignment::Left, .place = Center(), .name = "Download"});
    GameTileAddressableUIContainer& container = download.object().Add<GameTileAddressableUIContainer>();
    container.messageLabelGO = AddLabel(download, {.text = "", .size = Look::smallText, .name = "Message"});
    // The bar leaves the inside margin free on both sides: 558 - 2 * 36 = 486 wide.
    ShapeImage& bar = AddPanel(download,
        {.color = Look::ink,
            .place = Center({}, {TileArt::size.x - 2 * inside, barHeight}),
            .name = "ProgressBar"});
    container.progressBarGO = bar.rectangle();
    // Starts as wide as the bar is high, which is also the least that ShowProgress gives it.
    container.currentProgressGO =
        AddPanel(bar, {.color = white, .place = LeftStrip(barHeight), .name = "Bar"}).rectangle();
    container.veil = veil;
    container.downloadingString = Localized("tile_downloading");
    container.connectionErrorString = Localized("tile_connection_error");
    // Stays hidden until UpdateWithDownloadHandle reports a download that is running or has
    // failed.
    download.object().SetActive(false);
    return container;
}

void AddTitle(GameTile& tile, ElementParent surface) {
    ShapeImage& veil =
        AddPanel(surface, {.color = Look::ink.WithAlpha(0.55f), .cornerRadius = 0, .name = "Veil"});
    // The veil covers the tile's button, so it must let presses through.
    veil.takesInput = false;
    veil.object().SetActive(false);

    // Title and download share this group, whose lower edge ShowMetadata moves.
    tile.content = AddGroup(surface, {.name = "Content"});
    LineLayout& column = AddColumn(*tile.content,
        {.spacing = 10,
            .horizontal = HorizontalAlignment::Left,
            .place = BottomLeft({inside, inside - 8}),
            .name = "Title"});
    Label& title = AddLabel(column,
        {.text = tile.primaryGame()->title(),
            .size = Look::tileText,
            .alignment = HorizontalAlignment::Left,
            .place = Center({}, {TileArt::size.x - 2 * inside, 0})});
    // The title keeps to one line of 486 units: a longer one shrinks instead of wrapping.
    title.isWrapped = false;
    title.shrinksToFit = true;
    tile.addressableUIContainer = AddDownload(column, veil.object());
}

// A pill is no button by itself. The Button added to its surface also gets the label, through
// which UpdateDownloadButtonText writes the size.
Button& AddStripButton(ElementParent strip, const PillOptions& options) {
    const Pill pill = AddPill(strip, options);
    Button& button = pill.surface->object().Add<Button>();
    button.label = pill.label;
    return button;
}

void AddDetails(GameTile& tile, ElementParent surface) {
    ShapeImage& strip = AddPanel(surface,
        {.color = Look::ink.WithAlpha(0.5f),
            .cornerRadius = 0,
            .place = BottomStrip(stripHeight),
            .name = "Details"});
    strip.takesInput = false;
    tile.metaDataContainer = strip.rectangle();

    LineLayout& texts = AddColumn(
        strip, {.spacing = 0, .horizontal = HorizontalAlignment::Left, .place = MiddleLeft({inside, 0})});
    // The texts start empty and are filled by UpdateLevelText and UpdateMetadataText once the tile
    // has started.
    const auto addText = [&](const char* name, FontWeight weight) -> Label& {
        return AddLabel(texts, {.text = "", .size = 31, .weight = weight, .name = name});
    };
    tile.levelText = addText("Level", FontWeight::Black);
    tile.metadataText = addText("Tags", FontWeight::Bold);

    // Both buttons may have the same place, as UpdateMetadataSectionButtons shows at most one of
    // them.
    const Place right = MiddleRight({badgeMargin, 0});
    tile.downloadButton = AddStripButton(strip,
        {.text = " ",
            .icon = "download",
            .color = Look::ink,
            .background = white,
            .place = right,
            .name = "Download"});
    tile.deleteButton =
        AddStripButton(strip, {.icon = "remove", .background = Look::ink, .place = right, .name = "Delete"});
}

} // namespace

Template<GameTile> GameTileTemplate(TileArt::Draw art, std::function<void(GameTile&)> fill) {
    // Drawing and fill function are captured by value, because the template is used after this
    // call has returned.
    return {"GameTile", [art, fill](SceneObject& object) -> GameTile& {
                UIRectangle::On(object).SetSize(TileArt::size);
                // The fill function must name a game: the next line already asks for the primary
                // one, which throws if there is none.
                GameTile& tile = object.Add<GameTile>(fill);
                object.name = GameIdMethods::Name(tile.primaryGame()->id);
                Button& surface =
                    AddTile(object, {.color = tile.primaryGame()->floorColor, .name = object.name});
                tile.button = surface;
                AddArt(tile, surface, art);
                AddTitle(tile, surface);
                AddBadges(tile, surface);
                AddDetails(tile, surface);
                // Reads the strip, the content and the art, so it can only come after all three
                // are made.
                tile.ShowMetadata(false);
                return tile;
            }};
}
