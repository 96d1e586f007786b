/*
 * Puts the game's scenes together in code. Small helpers add the camera, the statistics and a
 * driver, and each Build function adds what its own scene needs. The statistics are made before
 * the farm and the play field because both are given them, and the driver shares their config, so
 * that a character index means the same to all of them. The demo has no driver, so it prepares and
 * activates its play field by itself.
 */
#include "games/jump/skipnik/SkipnikScenes.h"

#include "engine/async/Task.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioListener.h"
#include "engine/camera/Control.h"
#include "engine/core/World.h"
#include "engine/render/Camera.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Scenes.h"
#include "foundation/content/AddressableSceneLoader.h"
#include "gameframework/demo/DemoPlayerBase.h"
#include "gameframework/ingame/ARInputConfig.h"
#include "gameframework/ingame/CameraNotice.h"
#include "gameframework/ingame/setup/SetupInstructionView.h"
#include "gameframework/views/landing/GameInstructionsView.h"
#include "games/jump/skipnik/JumpRopeGameDriver.h"
#include "games/jump/skipnik/JumpRopeLanding.h"
#include "games/jump/skipnik/Skipnik.h"
#include "games/jump/skipnik/animals/Animals.h"
#include "games/jump/skipnik/art/CloudScreen.h"
#include "games/jump/skipnik/art/Meadow.h"
#include "games/jump/skipnik/farm/Farm.h"
#include "games/jump/skipnik/farm/FarmLayout.h"
#include "games/jump/skipnik/field/JumpRopeRomparo.h"
#include "games/jump/skipnik/field/PlayFieldLayout.h"
#include "games/jump/skipnik/stats/JumpRopeSummaryScreen.h"
#include "games/jump/skipnik/stats/StatsManager.h"
#include "pose/CvDetectionManager.h"

namespace JumpRope {

namespace {

class SkippingDemoPlayer : public DemoPlayerBase {
protected:
    void Play() override {
        constexpr float usualRate = 100, slowerPartner = 12; // hops a minute
        // At quickness 1, player 0 hops 100 times a minute and player 1 hops 88 times, so the two
        // do not stay in step.
        body().KeepHopping(usualRate * skill().quickness - slowerPartner * float(playerIndex));
    }
};

Camera& AddMeadowCamera(SceneObject& scene) {
    SceneObject& object = scene.Add("Camera");
    object.transform().SetLocalPosition({0, 1, -30});
    object.Add<AudioListener>();
    return object.Add<Camera>([](Camera& camera) { camera.background = grassColor; });
}

StatsManager& AddStats(SceneObject& scene) {
    return scene.Add("Stats").Add<StatsManager>(
        [](StatsManager& stats) { stats.gameConfig = MakeGameConfig(); });
}

JumpRopeGameDriver& AddVisit(SceneObject& scene) {
    JumpRopeGameDriver& driver = scene.Add("Driver").Add<JumpRopeGameDriver>();
    driver.primaryCamera = AddMeadowCamera(scene);
    driver.statsManager = AddStats(scene);
    // Taken from the statistics, since a second call of MakeGameConfig would build a separate set
    // of templates.
    driver.gameConfig = driver.statsManager->gameConfig;
    driver.farm = AddFarm(scene, *driver.primaryCamera, *driver.statsManager);
    // The meadow's offset still changes at once; only what is seen follows over the next frames.
    driver.farm->glidesToPlaces = true;
    driver.cloudScreen = CloudScreen::AddTo(scene);
    driver.bgmClip = Sound("home");
    driver.bgmVolume = 0.8f; // as loud as other games with fewer sounds of their own
    return driver;
}

// A downloaded scene that isn't released could not be opened a second time.
Task<void> LoadHomeAndRelease(std::string home, std::string left) {
    co_await World::Current().scenes.Load(home, LoadMode::Single);
    // A scene that did not come through this loader has nothing to release here.
    if (AddressableSceneLoader::shared().HoldsScene(left))
        co_await AddressableSceneLoader::shared().UnloadSceneAsync(left);
}

} // namespace

void LeaveForHome(const JumpRopeGameConfig& config) {
    // The name is read now, because the active scene is another one after the load. The task takes
    // both strings by value: nobody waits for it, and it goes on after this call has returned.
    Forget(LoadHomeAndRelease(config.homeUISceneName, ActiveScene().name));
}

void BuildLandingScene(SceneObject& scene) {
    scene.Add("Manager").Add<JumpRopeWelcomeGameManager>([](JumpRopeWelcomeGameManager& manager) {
        manager.gameTilePrefab = SkipnikTile();
        manager.gameTileDetailsViewPrefab = JumpRopeGameTileDetailsView::StandardTemplate();
        manager.gameInstructionsViewPrefab = GameInstructionsView::StandardTemplate();
        manager.setupInstructionViewPrefab =
            SetupInstructionView::StandardTemplate(SetupInstructionView::Next::Menus);
    });
}

void BuildCollectionScene(SceneObject& scene) {
    AddVisit(scene).farm->useDefaultSelection = false; // it opens in the middle of the meadow
}

void BuildSkipnikScene(SceneObject& scene) {
    JumpRopeGameDriver& driver = AddVisit(scene);
    // The camera input must exist before the play field, which is given it in the next line.
    driver.arInput = AddCameraInput(scene, *driver.primaryCamera);
    driver.romparo = AddPlayField(scene, *driver.arInput, *driver.statsManager);
    driver.inGameBgmClip = Sound("play-garden");
    driver.summaryScreenTemplate = JumpRopeSummaryScreen::StandardTemplate(driver.gameConfig);

    // The condition below keeps its own copy of this reference, as it is asked long after this
    // function has returned. It holds during set-up only.
    const Ref<JumpRopeRomparo> field = driver.romparo;
    NameControls(field->object(), {Control::Jump, Control::Hop});
    AddCameraNotice(field->object(), *driver.arInput->detectionManager,
        [field] { return field->state() == JumpRopeRomparo::State::Setup; });
}

void BuildSkipnikDemo(SceneObject& scene) {
    constexpr int playerCount = 2;
    StatsManager& stats = AddStats(scene);
    stats.overrideWithInitialValues = true;
    stats.savesTotals = false;
    ARInputConfig& input = AddCameraInput(scene, AddMeadowCamera(scene));
    JumpRopeRomparo& field = AddPlayField(scene, input, stats);
    input.SetNumPlayers(playerCount);
    field.Initialize(stats.gameConfig->GetIndexFromId("cat"), stats.gameConfig->GetIndexFromId("pig"));
    field.gameStarted.Subscribe(input, [&input] { input.TurnOffPreviewVideo(); });
    // Both objects are activated last, when the number of players, their animals and the
    // subscription to the start of the game are in place.
    input.object().SetActive(true);
    field.object().SetActive(true);

    for (int i = 0; i < playerCount; ++i) {
        scene.Add<SkippingDemoPlayer>().playerIndex = i;
        // i is copied because the loop has moved on by the time of the call. The field can be held
        // by reference, since it belongs to the scene and not to this function.
        field.CallAfter(0, [&field, i] { field.JumpDetected(i, 1); }); // ready at once
    }
}

} // namespace JumpRope
