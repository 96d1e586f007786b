#pragma once

#include "engine/scene/Template.h"
#include "progression/mods/ModCatalog.h"

// Gives a container one tile for each mod of a catalogue, in its order. Tiles that are there are used again,
// those that are too many destroyed. Returns the new ones.
template <class TileView>
std::vector<Ref<TileView>> ShowModTiles(
    const ModCatalog* catalog, const Template<TileView>& tileTemplate, SceneObject& container) {
    std::vector<Ref<TileView>> tiles = container.FindAllInChildren<TileView>(Search::InactiveToo);
    std::erase_if(tiles, [](const Ref<TileView>& tile) { return tile->IsMarkedAsDestroyed(); });
    const std::size_t modCount = catalog ? catalog->mods.size() : 0;

    std::vector<Ref<TileView>> added;
    while (tiles.size() < modCount) {
        tiles.push_back(tileTemplate.Instantiate(container));
        added.push_back(tiles.back());
    }
    for (std::size_t i = 0; i < tiles.size(); ++i) {
        if (i < modCount)
            tiles[i]->model->modStream.Set(catalog->mods[i]);
        else
            tiles[i]->object().Destroy();
    }
    return added;
}
