/*
 * Registers the game with the catalogue: its tile, four scenes, a demo, a video made from that
 * demo, and two mods. Playing alone, playing in two, the gallery and the history are separate
 * activities with the same game id and look; they differ in name and button text, and partly in
 * scene. The tile offers the two playable ones and names the landing scene as its own.
 */
#include "games/jump/skipnik/Skipnik.h"

#include "engine/render/Picture.h"
#include "engine/text/LocalizedString.h"
#include "engine/ui/Elements.h"
#include "foundation/catalogue/GameId.h"
#include "foundation/catalogue/SetupInstructionType.h"
#include "foundation/content/AssetReference.h"
#include "foundation/tiles/GameTileTemplate.h"
#include "foundation/tiles/TileArt.h"
#include "gameframework/Activities.h"
#include "gameframework/videos/DemoVideo.h"
#include "games/jump/skipnik/SkipnikScenes.h"
#include "games/jump/skipnik/stats/JumpRopeHistoryDriver.h"
#include "progression/mods/ModConfig.h"
#include "progression/mods/ModId.h"

#include <string>

namespace JumpRope {

static constexpr const char* landingScene = "Skipnik";
static constexpr const char* gameScene = "SkipnikGame";
static constexpr const char* collectionScene = "SkipnikCollection";
static constexpr const char* historyScene = "SkipnikHistory";

static std::shared_ptr<ActivityBase> EnsureSkipnik(
    const std::string& name, const char* scene, const char* buttonText) {
    // The scene and button text are captured as pointers, so callers have to pass strings that
    // outlive the setup, as the literals here do.
    return EnsureActivity(name, [=](ActivityBase& game) {
        game.id = GameId::Skipnik;
        game.type = GameType::StandaloneGame;
        game.sceneName = scene;
        game.thumbnail = Picture("icons/toy-cat");
        game.floorColor = Look::grass;
        game.localizedTitle = Localized("game_skipnik");
        game.localizedShortRule = Localized("game_skipnik_rule");
        game.playButtonLocalizedText = Localized(buttonText);
        game.videos = {"skipnik.mp4"};
        // Reuses the rule as the note to the video, so it has to come after the rule is set.
        game.localizedVideoNotes = {game.localizedShortRule};
    });
}

std::shared_ptr<ActivityBase> SkipnikActivity(int playerCount) {
    // Both use the same scene, which therefore can't tell from its name how many play. Any count
    // but 1 gives the game for two.
    return playerCount == 1 ? EnsureSkipnik("Skipnik", gameScene, "skipnik_one_player")
                            : EnsureSkipnik("Skipnik 2P", gameScene, "skipnik_two_players");
}

std::shared_ptr<ActivityBase> SkipnikCollectionActivity() {
    return EnsureSkipnik(collectionScene, collectionScene, "skipnik_my_farm");
}
std::shared_ptr<ActivityBase> SkipnikHistoryActivity() {
    return EnsureSkipnik(historyScene, historyScene, "skipnik_history");
}

// The rope is a quadratic curve, drawn in short pieces.
static void DrawTile(ElementParent art) {
    constexpr int pieceCount = 32;
    constexpr glm::vec2 start(170, -10), middle(380, 640), end(580, -10);
    const auto pointAt = [&](int piece) {
        const float way = float(piece) / pieceCount;
        // Mixes along both legs, then between the results. Half way, at piece 16, these are (275,
        // 315) and (480, 315), which gives (377.5, 315): the rope hangs only half as deep as the
        // middle point pulls.
        return glm::mix(glm::mix(start, middle, way), glm::mix(middle, end, way), way);
    };
    // Each piece starts where the one before ended, so the rope has no gaps; the last ends exactly
    // at the end point.
    for (int piece = 0; piece < pieceCount; ++piece)
        TileArt::AddStroke(art, pointAt(piece), pointAt(piece + 1), 12, white);
    TileArt::AddFigure(art, "toy-cat", {378, 150}, 280);
}

Template<GameTile> SkipnikTile() {
    return GameTileTemplate(DrawTile, [](GameTile& tile) {
        tile.games = {SkipnikActivity(1), SkipnikActivity(2)};
        tile.level = GameTile::Level::Beginner;
        tile.metadataTags = {GameTile::MetadataTag::SmallSpace};
        tile.localizedFooter = Localized("landing_where_to_stand");
        tile.setupInstructionType = SetupInstructionType::HalfBody;
        tile.hasTwoPlayerGame = true;
        tile.hideHighlightButton = true; // nothing is recorded
        tile.gameSceneName = landingScene;
    });
}

// Unlocking one is all that it takes: its animal joins the farm.
struct SkipnikCharacterModConfig : ModConfig {
    using ModConfig::ModConfig;
};

// The animal's name is part of a text key and a picture path: "bull" needs skipnik_animal_bull and
// icons/toy-bull. The rarity also decides how many units unlock it.
static std::shared_ptr<const ModConfig> AnimalMod(ModId id, const std::string& animal, ModRarity rarity) {
    return std::make_shared<SkipnikCharacterModConfig>(ModSettings {.id = id,
        .rarity = rarity,
        .name = Localized("skipnik_animal_" + animal),
        .description = Localized("skipnik_mod_text"),
        .image = PictureAsset("icons/toy-" + animal),
        .consumableType = ModSettings::ConsumableType::Durable,
        .requiredUnlockCount = UnitsToUnlock(rarity)});
}

void AddSkipnik(GameCatalogue& games) {
    games.AddTile(SkipnikTile());
    // The scenes are registered under the same constants that the tile and the activities carry,
    // so a renamed scene stays reachable.
    games.AddScene(landingScene, BuildLandingScene);
    games.AddScene(gameScene, BuildSkipnikScene);
    games.AddScene(collectionScene, BuildCollectionScene);
    games.AddScene(historyScene, BuildHistoryScene);
    games.AddDemo("SkipnikDemo", BuildSkipnikDemo);
    games.AddVideo("skipnik", DemoVideo(BuildSkipnikDemo, {.start = 0.3f, .seconds = 8}));
    games.AddMods({GameId::Skipnik,
        {AnimalMod(ModId::SkipnikAlpaca, "alpaca", ModRarity::Rare),
            AnimalMod(ModId::SkipnikBull, "bull", ModRarity::Epic)}});
}

} // namespace JumpRope
