/*
 * Drives the whole drill scene with taps and keys, as a user would. One test goes from the landing
 * view through two games and back home, the other taps at random and then checks what was saved.
 * The fixture loads the scene, and its helpers search the active scene afresh at each call,
 * because objects come and go as the game starts and ends.
 */
#include "engine/testing/TestTapper.h"
#include "foundation/session/Session.h"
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
        // A failed ASSERT leaves only this helper, before the empty button is used; the calling
        // test goes on.
        ASSERT_TRUE(button) << name;
        input.Tap(*button);
        person.Wait(0.5f);
    }

    // A click beside everything takes the focus from nothing.
    void GoOnByKey() {
        // On a screen of 1000 by 2000 this is the point (20, 800).
        input.Tap(glm::vec2(Screen::Current().size()) * glm::vec2(0.02f, 0.4f));
        input.Tap(Key::Return);
        person.Wait(0.5f);
    }

    static Ref<SingleClassicARGameManager> Manager() {
        return ActiveScene().FindInChildren<SingleClassicARGameManager>();
    }

    // Empty while no game is on, which the tests use to tell the landing view from the game.
    static Ref<ARGameCore> Core() { return ActiveScene().FindInChildren<ARGameCore>(); }

    TestInput& input = person.input;
};

TEST_F(DrillScene, LeadsThroughTheGameAndBack) {
    EXPECT_FALSE(Core());
    GoOnByKey();
    // The instructions may not come up; then the test goes straight on to standing right.
    if (const Ref<SetupInstructionView> instructions = ActiveScene().FindInChildren<SetupInstructionView>())
        instructions->skipButton->Click();
    StandRight();
    PlayToTheEnd();

    GoOnByKey(); // plays again, which needs no landing view
    EXPECT_FALSE(ActiveScene().FindInChildren<GameTileDetailsView>());
    EXPECT_TRUE(Core()->isRestart);
    StandRight();
    // Gives the second game a known score, which the landing view must show as its high score
    // further down.
    Core()->session->score = 12;
    PlayToTheEnd();
    EXPECT_TRUE(world.StepUntil([&] { return backend.sessions().size() == 2; }));

    // The two button names differ only in case: this one leaves the game, so that no core is left,
    // and "Close" below leads from the landing view to the home scene.
    Tap("close");
    EXPECT_FALSE(Core());
    EXPECT_TRUE(world.StepUntil(
        [&] { return Manager()->gameTileDetailsViewModel->highScoreString.value() == "12"; }));
    Tap("Close");
    EXPECT_EQ(ActiveScene().name, "HomeUIScene");
}

// Whatever the player does, each session is saved once, and there is a way home.
TEST_F(DrillScene, StandsWhateverIsTapped) {
    for (int i = 0; i < TestTapper::ActionCount(200); ++i) {
        TestTapper::Act(input);
        if (Rng().Below(10) == 0)
            input.Tap(Key::S);
        // IsPlaying guards the use of Core(), which is empty outside a game.
        if (Rng().Below(20) == 0 && TestPerson::IsPlaying())
            Core()->state.Set(GameState::Ending);
        if (ActiveScene().name == "HomeUIScene")
            Forget(world.scenes.Load("ReactionDrill", LoadMode::Single));
    }
    EXPECT_TRUE(person.GoHome());

    // The saving may still be under way on arrival at home, so this waits for a first session
    // before the ids are compared.
    EXPECT_TRUE(world.StepUntil([&] { return !backend.sessions().empty(); }));
    std::set<std::string> ids;
    for (const TestBackend::GameSession& session : backend.sessions())
        EXPECT_TRUE(ids.insert(session.localId).second) << session.localId;
}

} // namespace Reaction
