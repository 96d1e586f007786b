/*
 * Dresses a built level in a theme by exchanging the tiles that it was painted with. The default
 * tiles serve as the keys for the search and are not updated, so after a change to another theme a
 * second call would look for tiles that are gone, and would add another background.
 */
#include "games/jump/bunnyhop/levels/JumpLevelGrid.h"

#include "engine/scene/Ref.h"
#include "games/jump/bunnyhop/art/PlatformArt.h"

namespace BunnyHop {

// Searches the children, as each moving platform brings a tile map of its own.
static void SwapTilesIn(const Ref<SceneObject>& container, const TileRef& old, const TileRef& replacement) {
    if (container)
        for (const Ref<TileMap>& map : container->FindAllInChildren<TileMap>())
            map->SwapTile(old, replacement);
}

void JumpLevelGrid::UpdateWithTheme(const BunnyHopTheme& theme) {
    if (staticPlatformTilemap)
        staticPlatformTilemap->SwapTile(defaultStaticPlatformTile, theme.staticPlatformRuleTile);
    if (blockPlatformTilemap)
        blockPlatformTilemap->SwapTile(defaultBlockPlatformTile, theme.blockPlatformRuleTile);
    if (backgroundContainer)
        theme.background.Instantiate(*backgroundContainer);
    // The planks are not part of a tile map, so they get the name of the theme as their label
    // instead of a tile.
    if (fragilePlatformContainer)
        for (const Ref<PlankRenderer>& planks : fragilePlatformContainer->FindAllInChildren<PlankRenderer>())
            planks->label = ThemeIdMethods::StringValue(theme.themeId);
    SwapTilesIn(movingPlatformContainer, defaultMoivngPlatformTile, theme.movingPlatformRuleTile);
    // BuildGrid leaves this container unset, and the check in SwapTilesIn then skips it.
    SwapTilesIn(blockTilemap, defaultBlockPlatformTile, theme.blockPlatformRuleTile);
}

} // namespace BunnyHop
