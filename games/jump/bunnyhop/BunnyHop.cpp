/*
 * Describes the game to the catalogue. The activity holds its texts, video and summary type, the
 * tile points to that activity, and AddBunnyHop registers the tile together with the scene, the
 * demo, the video and the mods. Tile, activity and scene are tied together by sceneName alone.
 */
#include "games/jump/bunnyhop/BunnyHop.h"

#include "engine/render/Picture.h"
#include "engine/scene/SceneObject.h"
#include "engine/text/LocalizedString.h"
#include "engine/ui/Elements.h"
#include "engine/ui/ShapeImage.h"
#include "engine/ui/UIRectangle.h"
#include "foundation/catalogue/GameId.h"
#include "foundation/catalogue/SetupInstructionType.h"
#include "foundation/tiles/GameTileTemplate.h"
#include "foundation/tiles/TileArt.h"
#include "gameframework/Activities.h"
#include "gameframework/videos/DemoVideo.h"
#include "games/jump/bunnyhop/BunnyHopMods.h"
#include "games/jump/bunnyhop/BunnyHopScene.h"
#include "games/jump/bunnyhop/BunnyHopTile.h"

namespace BunnyHop {

// Used by the activity, the tile and AddScene, which must agree on it for the scene to be found.
static constexpr const char* sceneName = "BunnyHop";

std::shared_ptr<ActivityBase> BunnyHopActivity() {
    return EnsureActivity("BunnyHop", [](ActivityBase& game) {
        game.id = GameId::ZedudeJump;
        game.sceneName = sceneName;
        game.thumbnail = Picture("icons/toy-bunny");
        game.floorColor = Look::grass;
        game.localizedTitle = Localized("game_bunny_hop");
        game.localizedShortRule = Localized("game_bunny_hop_rule");
        game.videos = {"bunny-hop.mp4"};
        // Copies the rule set above, so it has to come after that assignment. There is one note
        // for the one video.
        game.localizedVideoNotes = {game.localizedShortRule};
        game.gameSummaryType = GameSummaryType::ZedudeJumpSummary;
        // Its score only sorts runs, and means nothing to players.
        game.sessionHistoryTileStyle = SessionTileStyle::NoScore;
        game.showBestRecord = false;
        game.thumbnailCaptureTiming = ActivityBase::None;
    });
}

static void DrawTile(ElementParent art) {
    TileArt::AddFigure(art, "toy-bunny", {416, 160}, 310, 8);
    TileArt::AddFigure(art, "cherries", {226, 150}, 130, -10);

    const Pill ribbon = AddPill(art,
        {.text = Localized("bunny_hop_new_levels"),
            .color = Look::ink,
            .background = Look::lime,
            .place = TopLeft({Look::gap, Look::gap})});
    SceneObject& object = art;
    // The component needs the ribbon's object, so the pill has to be added before it.
    object.Add<BunnyHopTile>().newLevelRibbon = ribbon.surface->object();
}

Template<GameTile> BunnyHopGameTile() {
    return GameTileTemplate(DrawTile, [](GameTile& tile) {
        tile.games = {BunnyHopActivity()};
        tile.level = GameTile::Level::Beginner;
        tile.metadataTags = {GameTile::MetadataTag::WideSpace};
        tile.localizedFooter = Localized("landing_where_to_stand_full_body");
        tile.setupInstructionType = SetupInstructionType::FullBody;
        // Goes with showBestRecord in the activity: the score is a sorting key and should not
        // appear here either.
        tile.hideHighScore = true;
        tile.gameSceneName = sceneName;
    });
}

void AddBunnyHop(GameCatalogue& games) {
    games.AddTile(BunnyHopGameTile());
    games.AddScene(sceneName, BuildBunnyHopScene);
    games.AddDemo("ZedudeJumpDemo", BuildBunnyHopDemo);
    // The clip is made with the same builder as the demo scene, from 0.5 s to 8.5 s, so a change
    // to the builder's first seconds changes the video too.
    games.AddVideo("bunny-hop", DemoVideo(BuildBunnyHopDemo, {.start = 0.5f, .seconds = 8}));
    games.AddMods(BunnyHopMods());
}

} // namespace BunnyHop
