/*
 * Plays the game mostly from outside, by buttons, keys and taps, and checks labels, stored records
 * and the sessions that reach the backend. The fixture leaves pose detection out and reports jumps
 * straight to the play field. Its helpers build on each other: Open passes the landing view,
 * StartPlaying makes the players ready, WaitUntilItCounts waits for the running state, and Stop
 * ends the game. The demo test is the exception, as its jumps have to be detected from drawn
 * players.
 */
#include "games/jump/skipnik/Skipnik.h"

#include "engine/async/Task.h"
#include "engine/core/Rect.h"
#include "engine/input/Keys.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/content/AddressableSceneLoader.h"
#include "foundation/settings/JumpGameRecords.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "gameframework/ingame/setup/SetupInstructionView.h"
#include "gameframework/rewards/RewardManagers.h"
#include "gameframework/testing/TestGameScene.h"
#include "games/jump/skipnik/JumpRopeGameConfig.h"
#include "games/jump/skipnik/JumpRopeGameDriver.h"
#include "games/jump/skipnik/farm/Farm.h"
#include "games/jump/skipnik/farm/FarmWorld.h"
#include "games/jump/skipnik/field/JumpRopeRomparo.h"
#include "games/jump/skipnik/field/NextUnlockCharacter.h"
#include "games/jump/skipnik/field/UnlockCharacterCelebration.h"
#include "games/jump/skipnik/stats/JumpRopeHistoryDriver.h"
#include "games/jump/skipnik/stats/JumpRopeHistoryEntry.h"
#include "games/jump/skipnik/stats/JumpRopeSummaryScreen.h"
#include "games/jump/skipnik/stats/StatsManager.h"
#include "pose/networks/MlProcessorUtils.h"
#include "progression/testing/TestMods.h"

#include <gtest/gtest.h>

namespace JumpRope {

struct SkipnikVisit : TestGameScene {
    // Coarse frames keep the long waits cheap: 2 seconds are about 8 frames.
    SkipnikVisit() : TestGameScene(AddSkipnik) { person.frameSeconds = 0.25f; }

    // Detection has to be left out before the scene loads. The argument is the text of a button on
    // the landing view, such as "1 player" or "Collection".
    void Open(const char* buttonOfTheLandingView) {
        LeaveOutDetection();
        Load("Skipnik");
        person.Tap(buttonOfTheLandingView);
        person.Wait(0.5f);
        // The instructions do not come up on every way in, so they are skipped only if they are
        // there.
        if (const Ref<SetupInstructionView> instructions = Find<SetupInstructionView>())
            instructions->skipButton->Click();
        person.Wait(2.5f);
    }

    // Each player gets ready by jumping during set-up. The state is checked before each turn, so
    // with two players this also shows that one ready player does not end the set-up.
    void StartPlaying(int playerCount) {
        person.Tap("Start");
        ASSERT_TRUE(person.WaitAtMost(3, [] { return bool(Find<JumpRopeRomparo>()); }));
        person.Wait(2);
        field = Find<JumpRopeRomparo>();
        for (int i = 0; i < playerCount; ++i) {
            EXPECT_EQ(field->state(), JumpRopeRomparo::State::Setup);
            field->JumpDetected(i, 2);
            person.Wait(1);
        }
    }

    void WaitUntilItCounts() {
        ASSERT_TRUE(
            person.WaitAtMost(4, [this] { return field->state() == JumpRopeRomparo::State::Running; }));
    }

    // Escape brings up the button that is tapped next. The wait covers the way to the summary or,
    // if the game had not begun, to the home scene.
    void Stop() {
        person.input.Tap(Key::Escape);
        person.Tap("Stop");
        person.Wait(3);
    }

    // Aims a little above the animal's origin, so that the tap meets its body. It needs an open
    // farm that has this animal.
    static glm::vec2 PointOf(const char* animal) {
        return Camera::Main()->ToScreen(
            Find<Farm>()->GetJumpRopeCharacterById(animal)->transform().position() + glm::vec3(0, 0.2f, 0));
    }

    // Unset until StartPlaying or the test itself finds the play field.
    Ref<JumpRopeRomparo> field;
};

TEST_F(SkipnikVisit, JumpsWinAnAnimalAndALateCorrectionIsNotThisGames) {
    // Five jumps short of the hen, which is unlocked at 50; the 7 jumps below make it 52.
    PlayerPrefsStore::JumpRope::SetAllTimeStats({45, 100});
    Open("1 player");
    StartPlaying(1);
    WaitUntilItCounts();
    field->JumpDetected(0, 7);
    ASSERT_TRUE(person.WaitAtMost(4, [] { return bool(Find<UnlockCharacterCelebration>()); }));
    field->JumpDetected0();
    person.Wait(7);
    field->JumpDetected0();
    // A correction of the totals arrives in the middle of the game. It must show up in the stored
    // totals but not in the score.
    Find<StatsManager>()->ApplyCorrection(5000, 1000);
    constexpr glm::vec2 onTheMeadow(300, 100);
    person.input.MovePointer(onTheMeadow);
    // Holding and releasing the right button must not bring up the Stop button; the plain tap
    // after it does.
    person.input.Press(PointerButton::Right);
    person.Wait(0.5f);
    person.input.Release(PointerButton::Right);
    person.Wait(0.5f);
    EXPECT_FALSE(TestPerson::FindButton("Stop"));
    person.input.Tap(onTheMeadow);
    person.Tap("Stop");
    person.Wait(3);

    // 8 is the 7 jumps and one of the two single ones; the 2 from set-up are not in it.
    EXPECT_EQ(Find<JumpRopeSummaryScreen>()->panels[0].jumpCountLabel->text(), "8");
    // 45 from before, 8 from this game and 5000 from the correction.
    EXPECT_EQ(PlayerPrefsStore::JumpRope::allTimeStats().jumpCount, 5053);
    // 100 + 1000 seconds, and about 11 for the game itself.
    EXPECT_NEAR(PlayerPrefsStore::JumpRope::allTimeStats().totalTime, 1111, 2);
    // The session reaches the backend some time after the game has ended.
    ASSERT_TRUE(person.WaitUntil([this] { return backend.sessions().size() == 1; }));
    EXPECT_EQ(backend.sessions()[0].score, 8);
    person.Tap("Close");
    EXPECT_TRUE(person.WaitAtMost(1, [] { return ActiveScene().name == "HomeUIScene"; }));
}

// One run of the program. What it stores outlives it.
struct SkipnikRun : SkipnikVisit {
    explicit SkipnikRun(const TestFolder& data) { SetDataFolder(data.path()); }
    // GoogleTest leaves this pure virtual. An empty body lets a plain TEST make the fixture as a
    // local object, though SetUp and TearDown are not called for it then.
    void TestBody() override {}
    using SkipnikVisit::backend, SkipnikVisit::Find, SkipnikVisit::person;

    void PlayAndGoHome(int jumps) {
        Open("1 player");
        StartPlaying(1);
        WaitUntilItCounts();
        field->JumpDetected(0, jumps);
        person.Wait(1);
        Stop();
        person.Tap("Close");
        ASSERT_TRUE(person.WaitAtMost(1, [] { return ActiveScene().name == "HomeUIScene"; }));
    }
};

TEST(SkipnikProgress, OutlivesARestartAndAgreesWithTheBackend) {
    // Declared outside the block, so that the folder outlives the first run and serves the second.
    const TestFolder data;
    {
        SkipnikRun first(data);
        // A failed ASSERT leaves only the helper it stands in; this wrapper ends the test as well.
        ASSERT_NO_FATAL_FAILURE(first.PlayAndGoHome(7));
        ASSERT_NO_FATAL_FAILURE(first.PlayAndGoHome(48));
        // The run must not end before both sessions have arrived.
        ASSERT_TRUE(first.person.WaitUntil([&] { return first.backend.sessions().size() == 2; }));
    }
    SkipnikRun second(data);
    second.Open("Collection");
    const Ref<Farm> farm = SkipnikRun::Find<Farm>();
    // 7 + 48 jumps, which is past the hen's 50 and short of the pig's 150.
    EXPECT_EQ(farm->totalJumpLabel->text(), "55");
    EXPECT_TRUE(farm->IsCharacterUnlocked("hen"));
    EXPECT_TRUE(second.person.WaitUntil([&] { return second.backend.totalJumpCount == 55; }));

    // More than the 55 stored here, and enough for the pig. The farm has to take over the higher
    // total after it has opened.
    second.backend.totalJumpCount = 200; // of another device
    second.Open("Collection");
    const Ref<Farm> later = SkipnikRun::Find<Farm>();
    EXPECT_TRUE(second.person.WaitUntil([&] { return later->IsCharacterUnlocked("pig"); }));
}

TEST_F(SkipnikVisit, ADownloadedSceneIsLeftAgainAndAgain) {
    LeaveOutDetection();
    for (int visit = 0; visit < 2; ++visit) {
        // Loaded through the addressable loader so that leaving has something to release. The
        // second round is the one that fails if the first visit was not released.
        Forget(AddressableSceneLoader::shared().LoadSceneAsync("SkipnikHistory", LoadMode::Single));
        ASSERT_TRUE(person.WaitAtMost(1, [] { return bool(Find<JumpRopeHistoryDriver>()); }));
        person.Wait(2);
        person.Tap("Back");
        ASSERT_TRUE(person.WaitAtMost(1, [] { return ActiveScene().name == "HomeUIScene"; }));
    }
}

TEST_F(SkipnikVisit, TwoPickInTurnAndAStopWhileTheStageRisesLeavesNoRecord) {
    // Exactly the pig's threshold, so cat, hen and pig are open, while the duck needs 350.
    PlayerPrefsStore::JumpRope::SetAllTimeStats({150, 0});
    Open("2 players");
    const Ref<Farm> farm = Find<Farm>();
    person.input.Tap(PointOf("duck"));
    person.WaitForFrame();
    EXPECT_EQ(farm->selectedCharacterIndex(0), 0); // it is locked
    person.input.Tap(PointOf("pig"));
    person.Tap("Next");
    person.Wait(0.5f);
    // Now the second player is choosing. The key moves that choice to the hen, and the first
    // player's pig, index 2, must stay as it was.
    person.input.Tap(Key::Right);
    person.Wait(1);
    EXPECT_EQ(farm->selectedCharacterIndex(0), 2);
    EXPECT_EQ(PlayerPrefsStore::JumpRope::GetCharacterId(FarmState::PickAnimal2PSecondPlayer), "hen");

    StartPlaying(2);
    // Both are ready, but nothing counts yet. Stopping now leads home without a summary to close,
    // and no session is sent.
    EXPECT_EQ(field->state(), JumpRopeRomparo::State::StageAnimation);
    Stop();
    EXPECT_EQ(ActiveScene().name, "HomeUIScene");
    EXPECT_TRUE(backend.sessions().empty());
}

TEST_F(SkipnikVisit, TheGalleryFollowsTheTotalsAndSpringsBack) {
    PlayerPrefsStore::JumpRope::SetAllTimeStats({1234, 3725});
    Open("Collection");
    const Ref<Farm> farm = Find<Farm>();
    // 1234 jumps open the animals at 0, 50, 150, 350 and 750; the next needs 1400. The two that
    // only a mod unlocks are not among the 10.
    EXPECT_EQ(farm->unlockedLabel->text(), "5/10");
    // 3725 seconds are 3600 + 2 * 60 + 5.
    EXPECT_EQ(farm->totalTimeLabel->text(), "1:02:05");
    Find<StatsManager>()->ApplyCorrection(1, 0);
    EXPECT_EQ(farm->totalJumpLabel->text(), "1,235");

    // Two units beyond the edge. After 0.3 seconds half of that is left, so the meadow is 1 unit
    // outside.
    farm->world->SetWorldOffset({farm->world->farmRadius + 2, 0});
    world.Step(0.1f);
    world.Step(0.1f);
    world.Step(0.1f);
    EXPECT_NEAR(farm->world->worldOffset().x, farm->world->farmRadius + 1, 0.01f);
    person.Wait(3);
}

TEST_F(SkipnikVisit, EachPlayerHasAPlaceOnTheMeadow) {
    Open("2 players");
    Farm& farm = *Find<Farm>();
    FarmWorld& meadow = *farm.world;
    const glm::vec2 first(0.5f, 0.2f);
    const glm::vec2 second(-0.4f, 0.1f);
    // Only the second player's place is stored beforehand; the first player's has to be remembered
    // when Start is clicked.
    PlayerPrefsStore::JumpRope::SetOffset(FarmState::PickAnimal2PSecondPlayer, second);
    for (const bool glides : {false, true}) {
        farm.glidesToPlaces = glides;
        meadow.SetWorldOffset(first);
        const float x = meadow.transform().position().x;
        farm.StartButtonClicked();
        EXPECT_EQ(meadow.worldOffset(), second);
        // With gliding, the offset is already the new one while the meadow still stands where it
        // was; without it, both change together.
        EXPECT_EQ(meadow.transform().position().x == x, glides);
        // A single short step, so that Back is clicked while a glide is still under way.
        world.Step(0.1f);
        farm.BackButtonClicked();
        EXPECT_EQ(meadow.worldOffset(), first);
        // Going back must not overwrite the second player's place with one from the middle of the
        // glide.
        EXPECT_EQ(PlayerPrefsStore::JumpRope::GetOffset(FarmState::PickAnimal2PSecondPlayer, {}), second);
        person.Wait(0.5f);
        EXPECT_NEAR(meadow.transform().position().x, x, 1e-4f);
    }
}

TEST_F(SkipnikVisit, AModBringsItsAnimalToTheFarm) {
    Utils::build().isModEnabled = true;
    AddRewardManagers(games.mods());
    GiveAndActivateMod(ModId::SkipnikAlpaca);
    Open("Collection");
    EXPECT_TRUE(Find<Farm>()->IsCharacterUnlocked("alpaca"));
    EXPECT_FALSE(Find<Farm>()->IsCharacterUnlocked("bull"));
    // The cat and the alpaca are open. With mods enabled, the two mod animals count among the 12,
    // even the bull, which is still locked.
    EXPECT_EQ(Find<Farm>()->unlockedLabel->text(), "2/12");
}

TEST_F(SkipnikVisit, TheHistorySkipsWhatIsIncomplete) {
    Open("History");
    EXPECT_TRUE(person.WaitUntil([] { return bool(ActiveScene().FindNamed("Empty")); }));
    const DateTime start = DateTime::FromUnixSeconds(1'700'000'000);
    const DateTime end = start + std::chrono::seconds(3725);
    const JumpRopeHistoryDriver::GameSession whole {start, end, {{"cat", "unknown", 1234, 123.9}}};
    // The second session has no list of players at all, and the third lacks one field of its
    // entry. Two rows remain, with the whole session first; its 123.9 calories are cut to 123, not
    // rounded.
    Forget(Find<JumpRopeHistoryDriver>()->ShowSessions(
        {whole, {start, end, std::nullopt}, {start, end, {{"fox", std::nullopt, 7, 1}}}}));
    person.Wait(2);

    const auto rows = ActiveScene().FindAllInChildren<JumpRopeHistoryEntry>();
    ASSERT_EQ(rows.size(), 2u);
    EXPECT_EQ(rows[0]->jumpCountLabel->text() + " " + rows[0]->calorieLabel->text() + " "
            + rows[0]->durationLabel->text(),
        "1,234 123 02:05");
    person.Tap("Back");
    EXPECT_TRUE(person.WaitAtMost(1, [] { return ActiveScene().name == "HomeUIScene"; }));
}

TEST_F(SkipnikVisit, TheHopsOfDrawnPlayersAreCounted) {
    // A hop at 100 a minute takes 0.6 seconds. That is 9 of these frames, but only 2 or 3 of the
    // fixture's.
    person.frameSeconds = 1.0f / 15;
    MlProcessorUtils::settings().networkThreads = 1;
    Load("SkipnikDemo");
    field = Find<JumpRopeRomparo>();
    WaitUntilItCounts();
    person.Wait(4.2f);
    // In 4.2 seconds, 100 and 88 hops a minute make about 7 and 6; the range leaves room for a few
    // missed ones.
    EXPECT_THAT(field->characterJumpCounts(), testing::Each(testing::AllOf(testing::Ge(4), testing::Le(8))));
    field->StopButtonClicked();
    EXPECT_EQ(PlayerPrefsStore::JumpRope::allTimeStats().jumpCount, 0); // they are nobody's
}

TEST(SkipnikRules, ThresholdsAndCalories) {
    const JumpRopeGameConfig config {{{"a", {}, 0}, {"b", {}, 100}, {"c", {}, 600}, {"mod", {}, 0, false}}};
    // A total below zero is treated like 0, a total equal to a threshold has reached it, and -1
    // means that nothing is left to unlock. The mod's entry is no threshold.
    EXPECT_EQ(config.GetNextUnlockPair(-5), std::pair(0, 100));
    EXPECT_EQ(config.GetNextUnlockPair(100), std::pair(100, 600));
    EXPECT_EQ(config.GetNextUnlockPair(600), std::pair(600, -1));

    using std::chrono::seconds;
    EXPECT_FLOAT_EQ(JumpRopeGameDriver::ComputeCalories(120, seconds(60)), 12.915f);
    // Time counts even without a jump, at 9.24 a minute. No time at all must give a plain 0, and
    // this exact comparison would also fail on NaN.
    EXPECT_FLOAT_EQ(JumpRopeGameDriver::ComputeCalories(0, seconds(120)), 18.48f);
    EXPECT_EQ(JumpRopeGameDriver::ComputeCalories(0, seconds(0)), 0);
}

TEST_F(SkipnikVisit, AWandererWhoHasNoWayHeadsForTheMiddle) {
    NextUnlockCharacter wanderer;
    StatsManager stats;
    wanderer.Initialize(stats, 1, Rect::FromCenter({0, 0}, {100, 100}));
    // From (1, 0) the middle lies towards negative x, a quarter turn from heading 0.
    EXPECT_FLOAT_EQ(wanderer.NextHeading({1, 0}, 0), -90);
}

} // namespace JumpRope
