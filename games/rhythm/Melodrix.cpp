#include "games/rhythm/Melodrix.h"

#include "engine/render/Picture.h"
#include "engine/render/components/TextRenderer.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/text/LocalizedString.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Look.h"
#include "foundation/catalogue/GameId.h"
#include "foundation/tiles/GameTile.h"
#include "foundation/tiles/GameTileTemplate.h"
#include "foundation/tiles/TileArt.h"
#include "gameframework/Activities.h"
#include "gameframework/GameCatalogue.h"
#include "gameframework/videos/DemoVideo.h"
#include "games/rhythm/app/SceneNames.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/scenes/DeveloperScenes.h"
#include "games/rhythm/scenes/GameScenes.h"
#include "games/rhythm/scenes/MenuScene.h"

namespace Rhythm {

static void DrawTile(ElementParent art) {
    TileArt::AddFigure(art, "headphone", {398, 140}, 250);
    TileArt::AddFigure(art, "melodrix-note", {212, 150}, 124, -12);
}

// It has a menu of its own in place of a landing view, and keeps its records on the device.
Template<GameTile> MelodrixTile() {
    return GameTileTemplate(DrawTile, [](GameTile& tile) {
        tile.games = {EnsureActivity("Melodrix", [](ActivityBase& game) {
            game.id = GameId::Melodrix;
            game.type = GameType::StandaloneGame;
            game.sceneName = SceneNames::menu;
            game.thumbnail = Picture("icons/headphone");
            game.floorColor = Look::pool;
            game.localizedTitle = Localized("game_melodrix");
            game.localizedShortRule = Localized("game_melodrix_rule");
        })};
        tile.level = GameTile::Level::Intermediate;
        tile.metadataTags = {GameTile::MetadataTag::SmallSpace};
        tile.gameSceneName = SceneNames::menu;
    });
}

void AddMelodrix(GameCatalogue& games) {
    games.AddTile(MelodrixTile());
    games.AddScene(SceneNames::menu, BuildMenuScene);
    games.AddScene(SceneNames::slashGame, BuildSlashScene);
    games.AddScene(SceneNames::catchGame, BuildCatchScene);
    games.AddDemo("MelodrixDemo", DemoScene({.mode = GameModeType::Slash}));
    games.AddDemo("MelodrixCatchDemo", DemoScene({.mode = GameModeType::Catch}));

    // Recorded once for all languages, so without "Perfect", and over before the first hint.
    const auto video = [](GameModeType mode) {
        const SceneObject::Fill demo = DemoScene({.mode = mode, .difficulty = BeatmapDifficulty::Easy});
        const auto buildWithoutWords = [demo](SceneObject& scene) {
            demo(scene);
            for (const Ref<TextRenderer>& word : scene.FindAllInChildren<TextRenderer>())
                word->SetEnabled(false);
        };
        return DemoVideo(buildWithoutWords, {.start = 1.2f, .seconds = 7});
    };
    games.AddVideo("melodrix-slash", video(GameModeType::Slash));
    games.AddVideo("melodrix-catch", video(GameModeType::Catch));
    AddDeveloperScenes(games);
}

} // namespace Rhythm
