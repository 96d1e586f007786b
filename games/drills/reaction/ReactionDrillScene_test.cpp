#include "engine/camera/Cameras.h"
#include "engine/camera/VirtualCamera.h"
#include "engine/testing/TestTapper.h"
#include "engine/testing/TestWorld.h"
#include "foundation/catalogue/SetupInstructionVideoStore.h"
#include "foundation/configuration/Utils.h"
#include "foundation/settings/GameDataStore.h"
#include "gameframework/GameCatalogue.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/ingame/setup/SetupInstructionView.h"
#include "gameframework/managers/SingleClassicARGameManager.h"
#include "gameframework/testing/TestBackend.h"
#include "gameframework/views/landing/GameTileDetailsView.h"
#include "gameframework/views/landing/GameTileDetailsViewModel.h"
#include "games/drills/reaction/Reaction.h"

#include <gmock/gmock.h>

#include <set>

namespace Reaction {

using GameState = ARGameCore::GameState;

// The way into the drill and out of it. Nobody is looked for in the camera's picture: the test says when the
// player stands where he should.
class DrillScene : public testing::Test {
protected:
    DrillScene() {
        Utils::build().isProduction = false;
        GameDataStore::instance().enableSceneRecorder = false;
        GameDataStore::instance().enableCvDetection = false;
        // Else the video on how to stand has to be watched, for as long as this machine needs to play it.
        SetupInstructionVideoStore {SetupInstructionType::HalfBody, true}.SaveToLocal();
        world.services.Get<Cameras>().Replace({std::make_shared<VirtualCamera>(glm::ivec2(64, 36))});
        GameCatalogue games;
        AddReaction(games);
        games.RegisterScenes(world.scenes);
        world.scenes.Register("HomeUIScene", [](SceneObject&) {});
        Forget(world.scenes.Load("ReactionDrill", LoadMode::Single));
        Run(0.5f);
    }

    ~DrillScene() override {
        for (const std::string& error : world.TakeErrors()) // there are no videos
            EXPECT_THAT(error,
                testing::ContainsRegex(
                    "cannot be played|Failed load video|Failed to download|get video path"));
    }

    void Run(float seconds) {
        for (float time = 0; time < seconds; time += 0.1f)
            world.Step(0.1f);
    }

    void Tap(const char* name) {
        const Ref<SceneObject> button = world.scenes.root().FindNamed(name);
        ASSERT_TRUE(button) << name;
        input.Tap(*button);
        Run(0.5f);
    }

    static Ref<SingleClassicARGameManager> Manager() {
        return ActiveScene().FindInChildren<SingleClassicARGameManager>();
    }

    static Ref<ARGameCore> Core() { return ActiveScene().FindInChildren<ARGameCore>(); }

    void StandRight() {
        ASSERT_TRUE(world.StepUntil([&] { return Core()->state.value() == GameState::Setup; }));
        Run(0.2f);
        input.Tap(Key::S); // which is how developers say it
        Run(0.3f);
        ASSERT_EQ(Core()->state.value(), GameState::Playing);
    }

    void PlayToTheEnd() {
        Core()->state.Set(GameState::Ending);
        ASSERT_TRUE(world.StepUntil([&] {
            world.Step(0.1f);
            return Core()->state.value() == GameState::Ended;
        }));
        Run(0.5f);
    }

    TestWorld world;
    TestInput input;
    TestBackend backend;
};

TEST_F(DrillScene, LeadsThroughTheGameAndBack) {
    EXPECT_FALSE(Core());
    Tap("Play");
    if (const Ref<SetupInstructionView> instructions = ActiveScene().FindInChildren<SetupInstructionView>())
        instructions->skipButton->Click();
    StandRight();
    PlayToTheEnd();

    Tap("Replay"); // which needs no landing view
    EXPECT_FALSE(ActiveScene().FindInChildren<GameTileDetailsView>());
    EXPECT_TRUE(Core()->isRestart);
    StandRight();
    PlayToTheEnd();
    EXPECT_TRUE(world.StepUntil([&] { return backend.sessions().size() == 2; }));

    Tap("close");
    EXPECT_FALSE(Core());
    EXPECT_TRUE(
        world.StepUntil([&] { return Manager()->gameTileDetailsViewModel->highScoreString.value() == "0"; }));
    Tap("Close");
    EXPECT_EQ(ActiveScene().name, "HomeUIScene");
}

// Whatever the player does, each session is saved once, and there is a way home.
TEST_F(DrillScene, StandsWhateverIsTapped) {
    const auto endPlayIfWanted = [&](bool isWanted) {
        if (const Ref<ARGameCore> core = Core();
            isWanted && core && core->state.value() == GameState::Playing)
            core->state.Set(GameState::Ending);
    };
    for (int i = 0; i < TestTapper::ActionCount(200); ++i) {
        TestTapper::Act(input);
        if (Rng().Below(10) == 0)
            input.Tap(Key::S);
        endPlayIfWanted(Rng().Below(20) == 0);
        if (ActiveScene().name == "HomeUIScene")
            Forget(world.scenes.Load("ReactionDrill", LoadMode::Single));
    }
    for (int i = 0; i < 30 && ActiveScene().name != "HomeUIScene"; ++i) {
        endPlayIfWanted(true);
        Run(1);
        for (const char* wayOut : {"Left", "Skip", "close", "Back", "Close"})
            if (const Ref<SceneObject> button = world.scenes.root().FindNamed(wayOut)) {
                Tap(wayOut);
                break;
            }
    }
    EXPECT_EQ(ActiveScene().name, "HomeUIScene");

    EXPECT_TRUE(world.StepUntil([&] { return !backend.sessions().empty(); }));
    std::set<std::string> ids;
    for (const TestBackend::GameSession& session : backend.sessions())
        EXPECT_TRUE(ids.insert(session.localId).second) << session.localId;
}

} // namespace Reaction
