/*
 * Makes the landing tile of the reaction drill. Activity and scene name are taken from Drills()
 * inside the callback, so they are looked up when it runs and agree with each other.
 */
#include "games/drills/DrillTiles.h"

#include "foundation/catalogue/ActivityBase.h"
#include "foundation/tiles/GameTileTemplate.h"
#include "games/drills/DrillActivities.h"

Template<GameTile> ReactionTile() {
    return GameTileTemplate(TileArt::Reaction, [](GameTile& tile) {
        tile.games = {Drills().reaction};
        tile.level = GameTile::Level::Beginner;
        tile.metadataTags = {GameTile::MetadataTag::SmallSpace};
        tile.localizedFooter = Localized("landing_where_to_stand");
        tile.setupInstructionType = SetupInstructionType::HalfBody;
        tile.gameSceneName = Drills().reaction->sceneName;
    });
}
