/*
 * Plays the game's screens from the outside, with a simulated person who taps buttons, presses
 * keys and waits, against a test backend. The fixture holds the shared steps: opening the map,
 * jumping, stopping and waiting for the summary. The first three tests call the hero's controller
 * directly in place of detected jumps; the last one lets the demo's drawn player be seen through
 * the camera. Waits follow the actions because views open and close over several frames.
 */
#include "games/jump/bunnyhop/BunnyHopScene.h"

#include "engine/input/Keys.h"
#include "engine/scene/Ref.h"
#include "engine/ui/widgets/Button.h"
#include "gameframework/ingame/setup/SetupInstructionView.h"
#include "gameframework/rewards/RewardManagers.h"
#include "gameframework/testing/TestGameScene.h"
#include "gameframework/testing/TestPerson.h"
#include "games/jump/bunnyhop/BunnyHop.h"
#include "games/jump/bunnyhop/BunnyHopGameManager.h"
#include "games/jump/bunnyhop/BunnyHopMods.h"
#include "games/jump/bunnyhop/character/BunnyHopCharacterGameStateController.h"
#include "games/jump/bunnyhop/levels/BunnyHopLevels.h"
#include "games/jump/bunnyhop/levels/JumpLevelGrid.h"
#include "games/jump/bunnyhop/selection/JumpLevelTile.h"
#include "games/jump/bunnyhop/stars/StarController.h"
#include "games/jump/bunnyhop/stars/StarsController.h"
#include "games/jump/bunnyhop/summary/JumpLevelSummaryView.h"
#include "games/jump/bunnyhop/summary/RewardSummary.h"
#include "pose/frames/CameraFrameProvider.h"
#include "progression/RewardManager.h"
#include "progression/postgame/PostGameUIViewManager.h"
#include "progression/testing/TestMods.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace BunnyHop {

struct BunnyHopScreens : TestGameScene {
    // Steps of a tenth of a second make the long waits cheap; the camera test sets finer ones.
    BunnyHopScreens() : TestGameScene(AddBunnyHop) { person.frameSeconds = 0.1f; }

    void Tap(const char* name) {
        person.Tap(name);
        person.Wait(0.4f);
    }

    void OpenMap() {
        // Comes before loading, so that the scene starts without pose detection; jumps are then
        // given by Jump.
        LeaveOutDetection();
        Load("BunnyHop");
        PressPlay();
    }

    void PressPlay() {
        Tap("Play");
        // The instructions do not show on every visit, so they are skipped only if found.
        if (const Ref<SetupInstructionView> instructions = Find<SetupInstructionView>())
            instructions->skipButton->Click();
        person.Wait(1);
    }

    void Jump() {
        Find<BunnyHopCharacterGameStateController>()->PlayerJumped();
        person.Wait(0.3f);
    }

    void WaitForSummary() {
        // Waits for the view to exist, then a little longer so that its entrance can finish before
        // buttons are tapped.
        ASSERT_TRUE(person.WaitUntil([] { return bool(Find<JumpLevelSummaryView>()); }));
        person.Wait(1.5f);
    }

    void Stop() {
        person.input.Tap(Key::Escape);
        Tap("Stop");
    }

    static int OpenLevelCount() {
        // Counts the tiles in the active scene whose level is not locked, so the map must be open.
        return int(std::ranges::count_if(ActiveScene().FindAllInChildren<JumpLevelTileViewModel>(),
            [](const auto& tile) { return !tile->locked.value(); }));
    }
};

TEST_F(BunnyHopScreens, AFinishOpensTheNextLevelForGood) {
    OpenMap();
    EXPECT_EQ(OpenLevelCount(), 1);
    Tap("Level 2");
    // Tapping a locked level must not offer to play it.
    EXPECT_FALSE(TestPerson::FindButton("PlayLevel"));
    Tap("Level 1");
    Tap("PlayLevel");
    Jump();
    // Reports the goal directly, so no platforms need to be climbed.
    Find<BunnyHopCharacterGameStateController>()->PlayerReachedGoal();
    WaitForSummary();
    EXPECT_TRUE(Find<JumpLevelSummaryView>()->newRecordText->IsActive());
    EXPECT_EQ(Find<JumpLevelSummaryView>()->starsController->starControllers[0]->currentFillAmount(), 1);

    Tap("Next level: 2");
    EXPECT_EQ(Find<BunnyHopGameManager>()->jumpLevelConfig->name, "2");
    // The second run is begun and then stopped, so it ends without reaching the goal.
    Jump();
    Stop();
    WaitForSummary();
    // Level 2 was not finished, so level 3 stays closed and no way on is offered.
    EXPECT_FALSE(TestPerson::FindButton("NextLevel"));
    for (const Key key : {Key::Left, Key::Return}) { // by the button in the corner
        person.input.Tap(key);
        person.Wait(0.5f);
    }
    EXPECT_EQ(OpenLevelCount(), 2);
    EXPECT_FALSE(Find<CameraFrameProvider>());
    // Both runs count as sessions, the finished one and the stopped one. They may arrive late,
    // hence the wait.
    EXPECT_TRUE(person.WaitUntil([this] { return backend.sessions().size() == 2; }));

    // Loads the scene anew, so what is checked next must come from stored records and not from the
    // old view model.
    OpenMap(); // a new visit
    EXPECT_EQ(OpenLevelCount(), 2);
    const auto tiles = ActiveScene().FindAllInChildren<JumpLevelTileViewModel>();
    EXPECT_TRUE(tiles.at(0)->record.value());
    EXPECT_FALSE(tiles.at(1)->record.value()); // which has only been tried
}

TEST_F(BunnyHopScreens, KeysLeadIntoALevelAndBackHome) {
    const auto press = [this](Key key) {
        person.input.Tap(key);
        person.Wait(0.5f);
    };
    OpenMap();
    press(Key::Return);
    press(Key::Return);
    EXPECT_TRUE(Find<JumpLevelGrid>());
    press(Key::Return);
    // The run is left before any jump, which is why the backend must hold no session at the end.
    press(Key::Return); // stops before the first jump
    EXPECT_FALSE(Find<JumpLevelGrid>());
    press(Key::Escape);
    press(Key::Escape);
    // The manager is gone once the second Escape has led out of the game.
    EXPECT_FALSE(Find<BunnyHopGameManager>());

    PressPlay();
    EXPECT_TRUE(TestPerson::FindButton("Level 1"));
    Tap("Back");
    Tap("Close");
    EXPECT_EQ(ActiveScene().name, "HomeUIScene");
    EXPECT_TRUE(backend.sessions().empty());
}

TEST_F(BunnyHopScreens, ModsDressTheLevelAndRewardsFollowIt) {
    // With mods enabled a run ends in the reward screens and not in the level summary, so this
    // test does not use WaitForSummary.
    Utils::build().isModEnabled = true;
    AddRewardManagers(games.mods(), {}, RewardSummary());
    GiveAndActivateMod(ModId::BunnyHopMonkey);
    GiveAndActivateMod(ModId::BunnyHopSnowTheme);
    // Asks with the basic theme as default, so getting Snow proves that the mod has replaced it.
    EXPECT_EQ(LookOfActiveMods(ThemeOf(ThemeId::Basic)).theme->themeId, ThemeId::Snow);
    OpenMap();
    Tap("Level 1");
    Tap("PlayLevel");
    Jump();
    EXPECT_EQ(Find<BunnyHopCharacterGameStateController>()->characterType.value(), CharacterType::Monkey);

    Find<BunnyHopCharacterGameStateController>()->PlayerReachedGoal();
    ASSERT_TRUE(person.WaitAtMost(10, [] { return bool(Find<RewardSystem::BunnyHopSummaryView>()); }));
    const float stars = Find<BunnyHopGameManager>()->arGameCore->session->stars;
    EXPECT_EQ(Find<StarsController>()->numberOfStars.value(), stars);
    // The reward screens close by themselves, and the scene is left for the landing view.
    EXPECT_TRUE(person.WaitAtMost(20, [] { return !Find<PostGameUIViewManager>(); }));
    PressPlay(); // on the landing view again
    EXPECT_EQ(OpenLevelCount(), 2);
}

TEST_F(BunnyHopScreens, TheDrawnPlayerEarnsThreeStarsThroughTheCamera) {
    // Fifteen frames a second, so that the drawn movements are sampled finely enough to be
    // detected as jumps.
    person.frameSeconds = 1.0f / 15;
    Load("ZedudeJumpDemo");
    BunnyHopGameManager& game = *Find<BunnyHopGameManager>();
    // Starts a small level made for the test directly on the manager, in place of the one chosen
    // by the demo.
    Forget(game.StartLevel(MakeLevel("short", {30, 20, 10}, {"...F...", ".=c=...", "...=c=.", "..=c=.."})));
    // The end is awaited from before the first frame passes, so it cannot be missed.
    const auto end = game.arGameCore->gameDidEndHandler.Next();
    EXPECT_TRUE(person.WaitAtMost(20, [&] { return !end.IsRunning(); }));
    EXPECT_EQ(game.arGameCore->session->stars, 3);
}

} // namespace BunnyHop
