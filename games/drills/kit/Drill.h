#pragma once

#include "engine/camera/Control.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/tiles/GameTile.h"
#include "foundation/tiles/TileArt.h"
#include "gameframework/videos/DemoVideo.h"

#include <source_location>

class ARGameCore;
class GameCatalogue;

// All that makes one drill a game of the application: its activity, tile, scene, demo and video are made from
// this.
struct Drill {
    std::string name; // of its scene; that of its demo has "Demo" behind it
    GameId id {};
    std::string key; // of its video; its title is the text "game_KEY", its rule "game_KEY_rule"
    int playerCount = 1;
    SetupInstructionType body = SetupInstructionType::FullBody;

    // On the home screen and the landing view
    std::string figure;
    Color floor;
    TileArt::Draw art;
    GameTile::Level level = GameTile::Level::Beginner;
    GameTile::MetadataTag space = GameTile::MetadataTag::WideSpace;
    bool hasBestScore = true;
    bool isDuel = false; // each of two players has a score

    std::vector<Control> controls; // that a drawn player needs, besides a hand
    std::function<void(SceneObject& game, ARGameCore& core)> addRule; // with all that it plays with
    std::function<void(SceneObject& scene, int playerIndex)> addDemoPlayer;
    DemoVideoCut video;
};

template <class Player> void AddDemoPlayer(SceneObject& scene, int playerIndex) {
    scene.Add<Player>([&](Player& player) { player.playerIndex = playerIndex; });
}

void AddDrill(
    GameCatalogue& games, const Drill& drill, std::source_location caller = std::source_location::current());

// The pieces of that, for drills that share a tile and a scene.
std::shared_ptr<ActivityBase> ActivityOf(const Drill& drill);
Template<GameTile> TileOf(const Drill& drill);
ARGameCore& AddDrillGame(SceneObject& game, const Drill& drill); // without the screens around it
void AddDrillDemo(
    GameCatalogue& games, const Drill& drill, std::source_location caller = std::source_location::current());
