#include "app/showcase/TilePage.h"

#include "engine/content/ContentPackages.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/tiles/GameTileTemplate.h"
#include "foundation/ui/widgets/CourtFloor.h"
#include "foundation/ui/ViewManager.h"
#include "home/HomeView.h"
#include "home/HomeViewModel.h"

using Tag = GameTile::MetadataTag;

static Template<GameTile> Tile(
    GameId id, const Color& floor, TileArt::Draw art, const std::function<void(GameTile&)>& fill) {
    const auto game = std::make_shared<ActivityBase>();
    game->id = id;
    game->floorColor = floor;
    game->playButtonColor = Look::sun;
    game->playButtonTextColor = Look::ink;
    return GameTileTemplate(art, [game, fill](GameTile& tile) {
        tile.games = {game};
        fill(tile);
    });
}

static std::vector<Template<GameTile>> Tiles() {
    return {Tile(GameId::Reaction, Look::clay, TileArt::Reaction,
                [](GameTile& tile) {
                    tile.hasTwoPlayerGame = true;
                    tile.metadataTags = {Tag::SmallSpace};
                }),
        Tile(GameId::Skipnik, Look::grass, TileArt::Skipnik,
            [](GameTile& tile) {
                tile.metadataTags = {Tag::SmallSpace};
                tile.addressableType = GameTile::AddressableType::Remote;
            }),
        Tile(GameId::LaserDodge, Look::mat, TileArt::LaserDodge,
            [](GameTile& tile) {
                tile.level = GameTile::Level::Intermediate;
                tile.metadataTags = {Tag::WideSpace};
            }),
        Tile(GameId::VidirIrorPlayerVsPlayer, Look::pool, TileArt::SpacePong,
            [](GameTile& tile) {
                tile.hasTwoPlayerGame = true;
                tile.level = GameTile::Level::Advanced;
                tile.metadataTags = {Tag::WideSpace};
            }),
        Tile(GameId::MiniGameCollection, Look::magenta, TileArt::JambooParty,
            [](GameTile& tile) {
                tile.hasTwoPlayerGame = true;
                tile.metadataTags = {Tag::WideSpace, Tag::MiniGame};
            }),
        Tile(GameId::WhackAMole, Look::clay, TileArt::WhackAMole,
            [](GameTile& tile) { tile.metadataTags = {Tag::SmallSpace}; }),
        Tile(GameId::Melodrix, Look::pool, TileArt::Melodrix,
            [](GameTile& tile) {
                tile.state = GameTile::State::ComingSoon;
                tile.localizedTeaserLabelText = Localized("tile_coming_soon");
                tile.level = GameTile::Level::Intermediate;
                tile.metadataTags = {Tag::SmallSpace};
            }),
        Tile(GameId::ZedudeJump, Look::grass, TileArt::BunnyHop,
            [](GameTile& tile) { tile.metadataTags = {Tag::SmallSpace}; }),
        Tile(GameId::Kungfu, Look::clay, TileArt::BoxAttack,
            [](GameTile& tile) { tile.metadataTags = {Tag::WideSpace}; })};
}

static void ShowDownloads(const HomeView& view) {
    constexpr std::int64_t megabyte = 1 << 20;
    view.tiles.at(3)->UpdateWithDownloadHandle(
        {.totalBytes = 150 * megabyte, .receivedBytes = 93 * megabyte});
    view.tiles.at(7)->UpdateWithDownloadHandle({.status = DownloadStatus::Failed});
}

void AddTilePage(SceneObject& scene) {
    AddCourtFloor(AddScreen(scene, {.name = "Floor", .order = -1}));
    ViewManager& manager = scene.Add("Views").Add<ViewManager>();
    std::vector<GameId> order;
    for (Template<GameTile>& tile : Tiles())
        order.push_back(tile.prototype().primaryGame()->id);
    HomeView& view = HomeView::StandardTemplate(Tiles(), order).Instantiate(manager.object());
    view.SetModel(std::make_shared<HomeViewModel>(12));
    view.CallAfter(0, [&view] { ShowDownloads(view); }); // when the tiles are there
    Forget(manager.OpenView(view, Animated::No));
}
