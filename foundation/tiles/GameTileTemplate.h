#pragma once

#include "foundation/tiles/GameTile.h"
#include "foundation/tiles/TileArt.h"

// A tile as its game writes it down:
//
//     Template<GameTile> LaserDodgeTile() {
//         return GameTileTemplate(DrawTile, [](GameTile& tile) {
//             tile.games = {LaserDodgeActivity()}; // which say its colour and its title
//             tile.level = GameTile::Level::Intermediate;
//             tile.metadataTags = {GameTile::MetadataTag::WideSpace};
//             tile.gameSceneName = "LaserDodge";
//         });
//     }
Template<GameTile> GameTileTemplate(TileArt::Draw art, std::function<void(GameTile&)> fill);
