/*
 * Puts the party into a catalogue: its tile, its landing scene, a scene and a demo for each
 * minigame, a demo match and two videos. AddJambooParty hands over templates and builder
 * functions, and each builder fills the scene object it is given. The landing scene offers two
 * metagames, a match and a collection, whose tiles both take their minigames from Minigames() in
 * its order. The landing scene and the demo match get the same services, camera input and input
 * dispatcher from AddCommonParts, and pass the dispatcher to their view manager.
 */
#include "games/party/JambooParty.h"

#include "engine/async/Task.h"
#include "engine/core/Names.h"
#include "engine/core/World.h"
#include "engine/render/Color.h"
#include "engine/render/Picture.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "engine/text/LocalizedString.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Look.h"
#include "engine/ui/interaction/InputDispatcher.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/catalogue/GameId.h"
#include "foundation/settings/GameDataStore.h"
#include "foundation/tiles/GameTile.h"
#include "foundation/tiles/GameTileTemplate.h"
#include "foundation/tiles/TileArt.h"
#include "gameframework/Activities.h"
#include "gameframework/GameCatalogue.h"
#include "gameframework/ingame/ARInputConfig.h"
#include "gameframework/ingame/CameraNotice.h"
#include "gameframework/ingame/StageEquipment.h"
#include "gameframework/ingame/setup/GameSetupView.h"
#include "gameframework/kit/body/CustomLabel.h"
#include "gameframework/kit/body/PoseFollower.h"
#include "gameframework/videos/DemoVideo.h"
#include "gameframework/views/landing/GameInstructionsView.h"
#include "games/party/art/PartyLook.h"
#include "games/party/art/Sketch.h"
#include "games/party/art/SketchRenderer.h"
#include "games/party/collection/MiniGameCollectionViewManager.h"
#include "games/party/core/PartyServices.h"
#include "games/party/core/Players.h"
#include "games/party/kit/Bodies.h"
#include "games/party/kit/Minigame.h"
#include "games/party/kit/MinigameStage.h"
#include "games/party/landing/BaseMetaGameViewManager.h"
#include "games/party/landing/JambooPartyLandingView.h"
#include "games/party/landing/JambooPartyOnboardingDialogueView.h"
#include "games/party/landing/MetaGameListView.h"
#include "games/party/landing/MetagamePopupView.h"
#include "games/party/landing/Music.h"
#include "games/party/landing/PartyGameViewManager.h"
#include "games/party/landing/PartyMetaGameTile.h"
#include "games/party/landing/PartySurveys.h"
#include "games/party/match/FirstToFiveViewManager.h"
#include "games/party/match/MatchDemoPlayers.h"
#include "games/party/minigames/Minigames.h"
#include "games/party/minigames/icebreaker/IceBreaker.h"
#include "games/party/prototypes/PartyPrototypes.h"
#include "home/survey/SurveyManager.h"
#include "pose/CvDetectionManager.h"

#include <memory>
#include <string>

namespace Bomblin {

using namespace Landing;

// The activity, the tile and the registration below must agree on this name, or the tile would
// lead to a scene that nobody registered.
constexpr const char* sceneName = "JambooParty";
// ReplayWhenOver loads the demo by this name, so it has to be the one under which the demo is
// registered.
constexpr const char* matchDemoName = "FirstToFiveDemo";

// The tile and the landing scene both get the activity here, under one key, so they show the same
// title, colour and videos.
static std::shared_ptr<ActivityBase> PartyActivity() {
    return EnsureActivity("Jamboo Party", [](ActivityBase& game) {
        game.id = GameId::JambooParty;
        game.sceneName = sceneName;
        game.thumbnail = Picture("icons/party-popper");
        game.floorColor = Look::magenta;
        game.localizedTitle = Localized("party_title");
        game.localizedShortRule = Localized("party_rule");
        game.videos = {"party-wheel.mp4", "party-minigame.mp4"};
        game.localizedVideoNotes = {Localized("party_video_wheel"), Localized("party_video_minigame")};
    });
}

static void DrawTile(ElementParent art) {
    TileArt::AddFigure(art, "balloon", {236, 112}, 170, -12);
    TileArt::AddFigure(art, "party-popper", {412, 136}, 250, 6);
}

static Template<GameTile> PartyTile() {
    return GameTileTemplate(DrawTile, [](GameTile& tile) {
        tile.games = {PartyActivity()};
        tile.hasTwoPlayerGame = true;
        tile.level = GameTile::Level::Beginner;
        tile.metadataTags = {GameTile::MetadataTag::WideSpace};
        tile.gameSceneName = sceneName;
        tile.addressableType = GameTile::AddressableType::Local;
    });
}

// ---- The metagames -----------------------------------------------------------------------------------

static void FillMetagame(PartyMetaGameTile& tile, GameId id, const std::string& textKey, const Color& color) {
    // The function captures the parameters by reference, so it may run only before FillMetagame
    // returns.
    tile.game = EnsureActivity(std::string(GameIdMethods::DisplayName(id)), [&](ActivityBase& game) {
        game.id = id;
        game.floorColor = color;
        game.localizedTitle = Localized(textKey);
        game.localizedShortRule = Localized(textKey + "_rule");
    });
    tile.shortInstruction = tile.game->localizedShortRule;
    for (const Minigame& minigame : Minigames())
        tile.miniGames.push_back(minigame.activity());
}

// Unlike the collection, the match gets a popup with a longer text, so from the list it takes one
// more key press to start.
static void FillFirstToFive(PartyMetaGameTile& tile) {
    FillMetagame(tile, GameId::FirstToFive, "party_first_to_five", Look::mat);
    // BuildFirstToFiveDemo casts the instance of this template to FirstToFiveViewManager, so
    // another type here would break the demo.
    tile.viewManager = FirstToFiveViewManager::StandardTemplate();
    tile.metaGamePopupView = MetagamePopupView::StandardTemplate();
    tile.longInstruction = Localized("party_first_to_five_text");
    tile.durationString = Localized("party_minutes").With("0", "8");
    tile.AddCard(Sketch()
                     .Figure("trophy", {0, -50}, 280)
                     .Figure("star", {-200, 0}, 120, {.turn = -14})
                     .Figure("star", {200, 0}, 120, {.turn = 14}));
}

static void FillCollection(PartyMetaGameTile& tile) {
    FillMetagame(tile, GameId::MiniGameCollection, "party_collection", Look::grass);
    tile.viewManager = MiniGameCollectionViewManager::StandardTemplate();
    tile.durationString = Localized("party_minutes").With("0", "1");
    tile.AddCard(Sketch()
                     .Figure("helicopter", {-150, -20}, 190)
                     .Figure("goose", {10, -70}, 220)
                     .Figure("tropical-fish", {170, 10}, 170));
}

// ---- The scenes --------------------------------------------------------------------------------------

// For the set-up of a match and its wheel, which switch it on.
static void AddCameraInput(SceneObject& scene) {
    SceneObject& object = scene.Add("ARInput");
    // Switched off before anything is added, so the equipment is put together on an inactive
    // object. The search for the hands below therefore has to include inactive ones.
    object.SetActive(false);
    const StageEquipment stage = AddStageEquipment(object, playerCount);
    // The setting is read once, while the scene is built.
    stage.detectionManager->detectPose = GameDataStore::instance().enableCvDetection;

    ARInputConfig& input = object.Add<ARInputConfig>();
    input.detectionManager = stage.detectionManager;
    input.videoBackground = stage.videoBackground;
    input.videoInputRectTransform = stage.videoFrameTransform;
    input.videoInputCanvas = stage.videoInputCanvas;
    input.mainCamera = stage.camera;
    input.enableLetterBox = false;
    input.videoDisplayCanvas = AddScreen(object, {.name = "VideoDisplay"});
    // Each player gets a body that follows the pose, with a ring in the player's colour on both
    // hands. The result of FindNamed is dereferenced at once, so the body must have an object for
    // each name in bothHands.
    for (const int playerIndex : bothPlayers) {
        const PoseFollower& player = AddPlayerBody(object, stage, playerIndex);
        for (const CustomLabel::Key hand : bothHands) // which the wheel covers
            AddSketch(*player.object().FindNamed(NameOf(hand), Search::InactiveToo),
                Sketch().Ring({0, 0}, 46, 12, PlayerColor(playerIndex), {Look::casing}), DrawOrder::tools);
    }

    // The condition looks into the active scene anew at each call, because the set-up view comes
    // and goes while this object stays.
    AddCameraNotice(
        object, *stage.detectionManager, [] { return bool(ActiveScene().FindInChildren<GameSetupView>()); });
}

static InputDispatcher& AddCommonParts(SceneObject& scene) {
    AddPartyServices(scene);
    AddCameraInput(scene);
    return scene.Add("EventSystem").Add<InputDispatcher>();
}

static void BuildPartyScene(SceneObject& scene) {
    InputDispatcher& eventSystem = AddCommonParts(scene);
    PartyGameViewManager& manager = scene.Add("Landing").Add<PartyGameViewManager>();
    // Has to come before the templates, since the landing view's template is made from
    // manager.game.
    manager.game = PartyActivity();
    manager.eventSystem = eventSystem;
    manager.audioSource = AddMusic(manager.object(), "home");
    // The order of the two fill functions is the order of the cards: the match has index 0 and the
    // collection index 1, and the tests rely on it.
    manager.templates = {JambooPartyLandingView::StandardTemplate(manager.game),
        JambooPartyOnboardingDialogueView::StandardTemplate(), GameInstructionsView::StandardTemplate(),
        MetaGameListView::StandardTemplate({FillFirstToFive, FillCollection})};
    manager.betaSurveyTemplate = BetaSurvey();
    manager.betaEmailSurveyTemplate = BetaEmailSurvey();
}

// Takes the Ref by value, so the coroutine keeps its own copy after the caller has returned.
// Loading in Single mode replaces the finished match with a fresh demo, which waits in the same
// way, so the demo loops.
static Task<void> ReplayWhenOver(Ref<BaseMetaGameViewManager> match) {
    co_await match->allViewsAreClosed.Next();
    Forget(World::Current().scenes.Load(matchDemoName, LoadMode::Single));
}

static void BuildFirstToFiveDemo(SceneObject& scene) {
    InputDispatcher& eventSystem = AddCommonParts(scene);
    // The match reads its texts and minigames from a tile. Here no list provides one, so the demo
    // fills its own with the same function as the real list and hides it.
    PartyMetaGameTile& tile = scene.Add("Tile").Add<PartyMetaGameTile>(FillFirstToFive);
    tile.object().SetActive(false);

    BaseMetaGameViewManager& match = tile.viewManager.Instantiate(scene);
    match.tile = tile;
    match.eventSystem = eventSystem;
    // The cast holds because FillFirstToFive chose the template. With no delay and two stages
    // skipped, the demo spends less time in the set-up.
    static_cast<FirstToFiveViewManager&>(match).setupConfig = {
        .transitionToCountdownStageDelayMs = 0, .skipCalibratingStage = true, .skipStablizingStage = true};
    Forget(ReplayWhenOver(match));
    AddMatchDemoPlayers(scene);
}

void AddJambooParty(GameCatalogue& games) {
    games.AddTile(PartyTile());
    games.AddScene(sceneName, BuildPartyScene);
    games.AddDemo(matchDemoName, BuildFirstToFiveDemo);
    for (const Minigame& minigame : Minigames()) {
        // bind_front stores a copy of the minigame, so the builder stays valid after the loop
        // variable is gone.
        games.AddScene(minigame.sceneName(), std::bind_front(&Minigame::BuildScene, minigame));
        games.AddDemo(minigame.sceneName() + "Demo", std::bind_front(&Minigame::BuildDemo, minigame));
    }
    games.AddScene("PartyPrototypes", BuildPartyPrototypes);

    // Both video names are those in PartyActivity without ".mp4". This clip starts at 0.25 s of
    // the demo match and lasts 6.15 s, so it ends at 6.4 s.
    games.AddVideo("party-wheel", DemoVideo(BuildFirstToFiveDemo, {.start = 0.25f, .seconds = 6.15f}));
    games.AddVideo("party-minigame",
        DemoVideo(
            std::bind_front(&Minigame::BuildDemo, IceBreaker::Describe()), {.start = 4.2f, .seconds = 5}));
}

} // namespace Bomblin
