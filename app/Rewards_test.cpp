/*
 * Plays whole runs of the program with a test backend and checks how rewards are earned, shown and
 * kept. Program sets the global state, loads the game and lets a simulated person act in it; its
 * two round methods lead from the landing page into play and then to the end of the round. Runs on
 * the same TestFolder share what was stored, so one test can win an item in a first run and use it
 * in a second.
 */
#include "app/AllScenes.h"
#include "foundation/catalogue/SetupInstructionVideoStore.h"
#include "foundation/configuration/Utils.h"
#include "foundation/settings/GameDataStore.h"
#include "gameframework/ingame/summary/GameSummaryView.h"
#include "gameframework/rewards/RewardsDemo.h"
#include "gameframework/testing/MissingVideos.h"
#include "gameframework/testing/TestBackend.h"
#include "gameframework/testing/TestPerson.h"
#include "games/drills/whackamole/MoleDemoPlayer.h"
#include "progression/BaseActivityPointsCalculator.h"
#include "progression/GameLandingView.h"
#include "progression/ProgressManager.h"
#include "progression/RewardManager.h"
#include "progression/landing/ModSelectionScrollTileView.h"
#include "progression/postgame/ClaimRewardResultView.h"
#include "progression/postgame/PlainViews.h"

namespace {

using GameState = ARGameCore::GameState;

enum class Mods { Off, On };

template <class T> Ref<T> Find() { return TestPerson::Find<T>(); }

// One run of the program, which opens Whack a Mole.
class Program {
public:
    // The data folder and the flags are global and are set before the scene loads, so that the
    // game starts with them. Each run sets them anew, which undoes what an earlier test changed.
    Program(const TestFolder& data, Mods mods) {
        SetDataFolder(data.path());
        Utils::build().isModEnabled = mods == Mods::On;
        Utils::build().isProduction = false; // for the key that ends the set-up
        GameDataStore::instance().enableSceneRecorder = false;
        SetupInstructionVideoStore {SetupInstructionType::HalfBody, true}.SaveToLocal();
        RegisterAllScenes(world.scenes);
        Forget(world.scenes.Load("WhackAMole", LoadMode::Single));
        person.frameSeconds = 0.1f;
        person.Wait(0.5f);
    }

    // Checked here so that it covers the run up to its last step, even if a failed assertion left
    // the test early. Members are destroyed after this body, so the world still exists.
    ~Program() { ExpectNoErrorButMissingVideos(world); }

    // Goes from the landing page through the video and the set-up into play. A failed ASSERT
    // leaves only this method, so a caller that must stop as well needs ASSERT_NO_FATAL_FAILURE
    // around the call, as the first test has around WinHammers.
    void StartRound() {
        person.Tap("Play");
        person.Tap("Let's play"); // the video on how to stand
        ASSERT_TRUE(person.WaitUntil([] { return TestPerson::IsIn(GameState::Setup); }));
        person.Wait(0.2f);
        person.input.Tap(Key::S);
        ASSERT_TRUE(person.WaitAtMost(1, TestPerson::IsPlaying));
        person.Wait(0.5f);
    }

    void EndRound() {
        // Sets the state directly instead of playing until the time is up; the game itself then
        // has to move on from Ending to Ended.
        Find<ARGameCore>()->state.Set(GameState::Ending);
        ASSERT_TRUE(person.WaitUntil([] { return TestPerson::IsIn(GameState::Ended); }));
    }

    // The order matters: person is built from world, and as members are destroyed in reverse, the
    // world goes last.
    TestWorld world;
    TestBackend backend;
    TestPerson person {world};
};

float Coins() { return ProgressManager::Instance()->activityCoinStore->amount.value(); }

// One coin is missing, two moles are enough to earn it, and the chest holds hammers.
void WinHammers(Program& program) {
    // These 29 and the one to be earned make 30, which the chest uses up: the next run begins with
    // 0 coins.
    ProgressManager::Instance()->activityCoinStore->Gain(29, false);
    *RewardManager::Instance()->genericRewardItemCatalog = {
        .modRewardItems = {
            std::make_shared<ModRewardItem>(RewardItemRarity::Common, ModId::WaMMetalHammerLeft, 1)}};
    auto& molePlayer = ActiveScene().Add<WhackAMole::MoleDemoPlayer>();
    program.StartRound();
    // The second run finds an object of this name, so its absence here shows that the hammer comes
    // from the reward.
    EXPECT_FALSE(ActiveScene().FindNamed("Hammer"));
    const Ref<BaseActivityPointsCalculator> effort = Find<ARGameCore>()->activityPointsCalculator;
    effort->minBasePointsRequired = 1;
    ASSERT_TRUE(program.person.WaitAtMost(20, [&] { return effort->GetActivityPointsToGain() > 0; }));
    // Stops the hits before the round ends, so that the points stay near what the wait has just
    // seen.
    molePlayer.SetEnabled(false);
    program.EndRound();

    ActiveScene().Add<ChestDemoPlayer>();
    ASSERT_TRUE(
        program.person.WaitAtMost(20, [] { return bool(Find<RewardSystem::ClaimRewardResultView>()); }));
    ASSERT_TRUE(program.person.WaitAtMost(12, [] { return !Find<PostGameUIViewManager>(); }));
    EXPECT_TRUE(Find<GameLandingView>());
}

} // namespace

TEST(Rewards, AHammerIsWonInOneRunAndSwungInTheNext) {
    const TestFolder data;
    {
        // The braces end this run, with its world and backend, before the next one starts on the
        // same folder.
        Program first(data, Mods::On);
        ASSERT_NO_FATAL_FAILURE(WinHammers(first));
    }
    Program second(data, Mods::On);
    EXPECT_EQ(Coins(), 0);
    const Ref<ModSelectionScrollTileView> card = Find<ModSelectionScrollTileView>();
    EXPECT_EQ(card->title->text(), "Left hammer");
    EXPECT_EQ(card->consumableCountText->text(), "5/5");
    second.person.input.Tap(card->object());
    second.person.Wait(1);
    second.StartRound();
    second.person.Wait(1);
    const Ref<SceneObject> hammer = ActiveScene().FindNamed("Hammer");
    ASSERT_TRUE(hammer);
    EXPECT_LT(glm::distance(glm::vec2(hammer->transform().position()), {0, 1}), 1); // at the player's hand
}

TEST(Rewards, NoKeyDisturbsTheirShowOrActsBehindIt) {
    const TestFolder data;
    Program program(data, Mods::On);
    program.StartRound();
    // Switched on only after StartRound, whose set-up key needs it off.
    Utils::build().isProduction = true;
    program.EndRound();
    ASSERT_TRUE(program.person.WaitAtMost(2, [] { return bool(Find<PostGameUIViewManager>()); }));
    int taps = 0;
    // Both the condition and the action of the wait: each check that finds the show still covered
    // taps one more key. As taps is raised first, the order is R, Return, Escape, Digit5 and then
    // R again.
    const auto isOver = [&] {
        static constexpr Key keys[] {Key::Digit5, Key::R, Key::Return, Key::Escape};
        const Ref<PostGameUIViewManager> show = Find<PostGameUIViewManager>();
        if (!show || !show->backgroundView->canvas().IsEnabled()) // its cover begins to fade
            return true;
        program.person.input.Tap(keys[++taps % std::size(keys)]);
        return false;
    };
    ASSERT_TRUE(program.person.WaitAtMost(20, isOver));
    program.person.Wait(1);
    ASSERT_TRUE(Find<GameLandingView>());
    // A single view on the stack means that no key has opened a further page behind the show.
    EXPECT_EQ(Find<GameLandingView>()->GetParentViewManager()->viewStack.size(), 1u);
    program.person.input.Tap(Key::R);
    EXPECT_FALSE(Find<PostGameUIViewManager>());
}

TEST(Rewards, NothingOfThemIsSeenWithModsOff) {
    const TestFolder data;
    Program program(data, Mods::Off);
    GameDataStore::instance().enableCvDetection = false;
    EXPECT_FALSE(Find<GameLandingView>());
    EXPECT_FALSE(Find<ProgressMeterBar>());
    EXPECT_FALSE(TestPerson::FindButton("Mods"));
    program.StartRound();
    program.EndRound();
    program.person.input.Tap(Key::R);
    program.person.Wait(0.5f);
    EXPECT_TRUE(Find<GameSummaryView>());
    EXPECT_FALSE(Find<PostGameUIViewManager>());
    EXPECT_FALSE(Find<ProgressMeterBar>());
    EXPECT_EQ(Coins(), 0);
}
