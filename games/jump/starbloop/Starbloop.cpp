/*
 * Enters the game in the catalogue. AddStarbloop is the way in: it adds the tile, the scene, a
 * demo, a video made from the same demo, and the mods. The tile holds the activity, and both refer
 * to the scene by sceneName, so the scene has to be registered under that same name.
 */
#include "games/jump/starbloop/Starbloop.h"

#include "engine/render/Picture.h"
#include "engine/text/LocalizedString.h"
#include "engine/ui/Elements.h"
#include "foundation/catalogue/GameId.h"
#include "foundation/catalogue/SetupInstructionType.h"
#include "foundation/tiles/GameTileTemplate.h"
#include "foundation/tiles/TileArt.h"
#include "gameframework/Activities.h"
#include "gameframework/videos/DemoVideo.h"
#include "games/jump/starbloop/LevelController.h"
#include "games/jump/starbloop/StarbloopMods.h"
#include "games/jump/starbloop/StarbloopScene.h"

namespace FlappyJump {

static constexpr const char* sceneName = "Starbloop";

std::shared_ptr<ActivityBase> StarbloopActivity() {
    return EnsureActivity("Starbloop", [](ActivityBase& game) {
        game.id = GameId::FlappyJump;
        game.sceneName = sceneName;
        game.thumbnail = Picture("icons/flyer-ufo");
        game.floorColor = Look::grass;
        game.localizedTitle = Localized("game_starbloop");
        game.localizedShortRule = Localized("game_starbloop_rule");
        game.videos = {"starbloop.mp4"};
        // Copies the rule set above, so it has to come after it.
        game.localizedVideoNotes = {game.localizedShortRule};
        game.gameSummaryType = GameSummaryType::FlappyJumpSummary;
        // The score is flying time: WriteResult gives 1000 for each second.
        game.isTimeBasedScore = true;
        game.thumbnailCaptureTiming = ActivityBase::None; // the match asks for them
    });
}

static void DrawTile(ElementParent art) {
    TileArt::AddFigure(art, "ringed-planet", {200, 130}, 130);
    TileArt::AddFigure(art, "flyer-ufo", {404, 150}, 280, 12);
}

Template<GameTile> StarbloopTile() {
    return GameTileTemplate(DrawTile, [](GameTile& tile) {
        tile.games = {StarbloopActivity()};
        tile.level = GameTile::Level::Intermediate;
        tile.metadataTags = {GameTile::MetadataTag::SmallSpace};
        tile.localizedFooter = Localized("landing_where_to_stand");
        tile.setupInstructionType = SetupInstructionType::HalfBody;
        tile.hasTwoPlayerGame = true;
        tile.flexibleNumberOfPlayers = true;
        // The limit to which PlayerCount clamps, so a number chosen within it isn't cut down
        // later.
        tile.maxNumberOfPlayers = LevelController::mostPlayers;
        // Agrees with PlayerCount, which takes 1 if no choice is stored.
        tile.preferredNumberOfPlayers = 1;
        tile.gameSceneName = sceneName;
    });
}

void AddStarbloop(GameCatalogue& games) {
    games.AddTile(StarbloopTile());
    games.AddScene(sceneName, BuildStarbloopScene);
    games.AddDemo("FlappyJumpDemo", BuildStarbloopDemo);
    // Shows the demo from its second 2 to its second 10.
    games.AddVideo("starbloop", DemoVideo(BuildStarbloopDemo, {.start = 2, .seconds = 8}));
    games.AddMods(StarbloopMods());
}

} // namespace FlappyJump
