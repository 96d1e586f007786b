#include "engine/testing/TestTapper.h"
#include "gameframework/ingame/setup/SetupInstructionView.h"
#include "gameframework/managers/SingleClassicARGameManager.h"
#include "gameframework/testing/TestGameScene.h"
#include "gameframework/views/landing/GameTileDetailsView.h"
#include "gameframework/views/landing/GameTileDetailsViewModel.h"
#include "games/drills/reaction/Reaction.h"

#include <gmock/gmock.h>

#include <set>

namespace Reaction {

using GameState = ARGameCore::GameState;

// The way into the drill and out of it.
class DrillScene : public TestGameScene {
protected:
    DrillScene() : TestGameScene(AddReaction) {
        LeaveOutDetection();
        Load("ReactionDrill");
    }

    void Tap(const char* name) {
        const Ref<SceneObject> button = world.scenes.root().FindNamed(name);
        ASSERT_TRUE(button) << name;
        input.Tap(*button);
        person.Wait(0.5f);
    }

    // Of the front view. The player of videos shows its buttons at a tap.
    void TapWayOut() {
        for (const char* name : {"Left", "Skip", "close", "Back", "Close"})
            if (const Ref<Button> button = TestPerson::FindButton(name)) {
                input.Tap(button->object());
                person.Wait(0.5f);
                return;
            }
        input.Tap(glm::vec2(Screen::Current().size()) * glm::vec2(0.02f, 0.4f));
    }

    static Ref<SingleClassicARGameManager> Manager() {
        return ActiveScene().FindInChildren<SingleClassicARGameManager>();
    }

    static Ref<ARGameCore> Core() { return ActiveScene().FindInChildren<ARGameCore>(); }

    TestInput& input = person.input;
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
        person.Wait(1);
        TapWayOut();
    }
    EXPECT_EQ(ActiveScene().name, "HomeUIScene");

    EXPECT_TRUE(world.StepUntil([&] { return !backend.sessions().empty(); }));
    std::set<std::string> ids;
    for (const TestBackend::GameSession& session : backend.sessions())
        EXPECT_TRUE(ids.insert(session.localId).second) << session.localId;
}

} // namespace Reaction
