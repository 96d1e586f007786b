/*
 * Makes the reaction drill known to the rest of the app. AddReaction hands the catalogue the tile,
 * the scene, a demo and two videos; the tile in turn carries the activity with its title, rule
 * text and video.
 */
#include "games/drills/reaction/Reaction.h"

#include "foundation/tiles/GameTileTemplate.h"
#include "gameframework/Activities.h"
#include "gameframework/GameCatalogue.h"
#include "games/drills/reaction/ReactionDrillScene.h"
#include "games/drills/reaction/ReactionVideo.h"

namespace Reaction {

// The activity, the tile and AddScene share this name, so what the tile opens is the scene
// registered below.
static constexpr const char* sceneName = "ReactionDrill";

std::shared_ptr<ActivityBase> ReactionActivity() {
    return EnsureActivity("Reaction", [](ActivityBase& game) {
        game.id = GameId::Reaction;
        game.sceneName = sceneName;
        game.thumbnail = Picture("icons/reaction");
        game.floorColor = Look::clay;
        game.localizedTitle = Localized("game_reaction");
        game.localizedShortRule = Localized("game_reaction_rule");
        game.videos = {"reaction.mp4"};
        // The note reuses the short rule, so it must come after that is set; there is one note for
        // the one video.
        game.localizedVideoNotes = {game.localizedShortRule};
    });
}

static void DrawTile(ElementParent art) {
    TileArt::HitTarget(art, {400, 140});
    TileArt::AddFigure(art, "hand-with-fingers-splayed", {256, 168}, 190, 24);
}

Template<GameTile> ReactionTile() {
    return GameTileTemplate(DrawTile, [](GameTile& tile) {
        tile.games = {ReactionActivity()};
        tile.level = GameTile::Level::Beginner;
        tile.metadataTags = {GameTile::MetadataTag::SmallSpace};
        tile.localizedFooter = Localized("landing_where_to_stand");
        tile.setupInstructionType = SetupInstructionType::HalfBody;
        tile.gameSceneName = sceneName;
    });
}

void AddReaction(GameCatalogue& games) {
    games.AddTile(ReactionTile());
    games.AddScene(sceneName, BuildReactionDrillScene);
    games.AddDemo("ReactionDemo", BuildReactionDemo);
    games.AddVideo("reaction", BuildReactionVideo);
    games.AddVideo("onboarding", BuildIntroductionVideo);
}

} // namespace Reaction
