/*
 * Turns a Drill into catalogue entries. AddDrill registers the tile and the scene, then leaves the
 * demo and its video to AddDrillDemo. Scene and demo both build their game through AddDrillGame,
 * so they share one rule; the demo adds drawn players and starts at once. drill.name ties the
 * parts together: the activity, the tile and the registered scene have to carry the same one.
 */
#include "games/drills/kit/Drill.h"

#include "foundation/tiles/GameTileTemplate.h"
#include "gameframework/Activities.h"
#include "gameframework/GameCatalogue.h"
#include "gameframework/demo/StartAtOnce.h"
#include "gameframework/ingame/CameraNotice.h"
#include "gameframework/ingame/GameStage.h"
#include "gameframework/managers/GameScene.h"

std::shared_ptr<ActivityBase> ActivityOf(const Drill& drill) {
    // TileOf and AddDrillGame both ask for the activity under this name.
    return EnsureActivity(drill.name, [&](ActivityBase& game) {
        game.id = drill.id;
        game.sceneName = drill.name;
        game.thumbnail = Picture("icons/" + drill.figure);
        game.floorColor = drill.floor;
        game.localizedTitle = Localized("game_" + drill.key);
        game.localizedShortRule = Localized("game_" + drill.key + "_rule");
        game.videos = {drill.key + ".mp4"};
        game.localizedVideoNotes = {game.localizedShortRule};
        game.showBestRecord = drill.hasBestScore;
        // The duel is tested first, since a duel of two players would also match the second case.
        if (drill.isDuel) {
            game.gameSummaryType = GameSummaryType::TwoPlayerGameSummary;
            game.sessionHistoryTileStyle = SessionTileStyle::TwoPlayerScoreBottom;
        } else if (drill.playerCount == 2) {
            game.sessionHistoryTileStyle = SessionTileStyle::ScoreTopWith2PIcon;
        }
    });
}

Template<GameTile> TileOf(const Drill& drill) {
    return GameTileTemplate(drill.art, [drill](GameTile& tile) {
        tile.games = {ActivityOf(drill)};
        tile.hasTwoPlayerGame = drill.playerCount == 2;
        tile.level = drill.level;
        tile.metadataTags = {drill.space};
        tile.hideHighScore = !drill.hasBestScore;
        tile.localizedFooter =
            Localized(drill.body == SetupInstructionType::FullBody ? "landing_where_to_stand_full_body"
                                                                   : "landing_where_to_stand");
        tile.setupInstructionType = drill.body;
        tile.gameSceneName = drill.name;
    });
}

ARGameCore& AddDrillGame(SceneObject& game, const Drill& drill) {
    ARGameCore& core =
        AddGameStage(game, {.activity = ActivityOf(drill), .numberOfPlayers = drill.playerCount});
    // The stage comes before this because addRule needs its core.
    NameControls(game, drill.controls);
    drill.addRule(game, core);
    return core;
}

static void BuildDemo(SceneObject& scene, const Drill& drill) {
    StartAtOnce(AddDrillGame(scene, drill));
    for (int i = 0; i < drill.playerCount; ++i)
        drill.addDemoPlayer(scene, i);
}

static void BuildScene(SceneObject& scene, const Drill& drill) {
    // The return type is spelled out because a lambda would otherwise deduce a value and try to
    // copy the core.
    BuildGameScene(
        scene, TileOf(drill), [&](SceneObject& game) -> ARGameCore& { return AddDrillGame(game, drill); });
}

void AddDrillDemo(GameCatalogue& games, const Drill& drill, std::source_location caller) {
    // Holds its own copy of the drill, as the caller's may be gone when the scene is built.
    const SceneObject::Fill buildDemo = [drill](SceneObject& scene) { BuildDemo(scene, drill); };
    games.AddDemo(drill.name + "Demo", buildDemo);
    games.AddVideo(drill.key, DemoVideo(buildDemo, drill.video), caller);
}

void AddDrill(GameCatalogue& games, const Drill& drill, std::source_location caller) {
    games.AddTile(TileOf(drill));
    games.AddScene(drill.name, [drill](SceneObject& scene) { BuildScene(scene, drill); });
    // The caller is handed on, or the default argument would name this line instead of the place
    // where the drill was added.
    AddDrillDemo(games, drill, caller);
}
