/*
 * Plays Bunny Hop in three runs of the program that share one data folder and one backend. The
 * first run earns records on two levels. The second must read them from the folder and then
 * deletes the stored copy, so the third can only show the same stars if the backend gives them
 * back. A run lasts as long as its Program object: building it loads the splash scene, and
 * destroying it checks the errors logged until then.
 */
#include "backend/OwnBackend.h"
#include "engine/storage/StoredSettings.h"
#include "foundation/FoundationScenes.h"
#include "foundation/catalogue/SetupInstructionVideoStore.h"
#include "foundation/configuration/GlobalConfig.h"
#include "foundation/settings/GameDataStore.h"
#include "gameframework/GameCatalogue.h"
#include "gameframework/testing/MissingVideos.h"
#include "gameframework/testing/TestPerson.h"
#include "games/jump/bunnyhop/BunnyHop.h"
#include "games/jump/bunnyhop/character/BunnyHopCharacterGameStateController.h"
#include "games/jump/bunnyhop/selection/JumpLevelTile.h"
#include "games/jump/bunnyhop/summary/JumpLevelSummaryView.h"
#include "home/HomeScenes.h"
#include "home/HomeView.h"

using namespace BunnyHop;

namespace {

template <class T> Ref<T> Find() { return TestPerson::Find<T>(); }

// One run of the program, with Bunny Hop as its one game.
class Program {
public:
    Program(const TestFolder& data, const OwnBackend& backend) {
        SetDataFolder(data.path());
        GlobalConfig::instance().parseGraphQLEndpoint = backend.address() + "/graphql";
        GlobalConfig::instance().parseEndpoint = backend.address() + "/parse";
        GameDataStore::instance().enableSceneRecorder = false;
        SetupInstructionVideoStore {SetupInstructionType::FullBody, true}.SaveToLocal();
        // The catalogue has to be filled before its scenes are registered and before its tiles are
        // handed to the home screen.
        GameCatalogue games;
        AddBunnyHop(games);
        games.RegisterScenes(world.scenes);
        RegisterFoundationScenes(world.scenes);
        RegisterHomeScenes(world.scenes, games.tiles());
        Forget(world.scenes.Load("SplashScene", LoadMode::Single));
        person.frameSeconds = 0.1f;
    }

    // The body runs while world and person still exist, so each run answers for its own errors.
    ~Program() { ExpectNoErrorButMissingVideos(world); }

    void OpenMap() {
        person.Tap("ZedudeJump");
        person.Tap("Play");
        const auto isToldHowToStand = [] { return bool(TestPerson::FindButton("Skip")); };
        const auto isOnTheMap = [] { return bool(TestPerson::FindButton("Level 1")); };
        // Either screen ends the wait, so a missing instruction does not cost the whole waiting
        // time.
        ASSERT_TRUE(person.WaitUntil([&] { return isToldHowToStand() || isOnTheMap(); }));
        if (isToldHowToStand()) // again only on machines without the video
            person.Tap("Skip");
        ASSERT_TRUE(person.WaitUntil(isOnTheMap));
    }

    // Plays by calling the hero's controller directly, so the result depends on the number of
    // cherries and not on the skill of a simulated player.
    void Finish(const char* level, int cherries) {
        person.Tap(level);
        person.Tap("PlayLevel");
        // The controller is there only once the level is loaded; before that, Find() gives an
        // empty reference that must not be dereferenced.
        ASSERT_TRUE(person.WaitUntil([] { return bool(Find<BunnyHopCharacterGameStateController>()); }));
        BunnyHopCharacterGameStateController& hero = *Find<BunnyHopCharacterGameStateController>();
        hero.PlayerJumped();
        person.Wait(0.5f);
        for (int i = 0; i < cherries; ++i)
            hero.PlayerPickedUpCherry();
        hero.PlayerReachedGoal();
        ASSERT_TRUE(person.WaitUntil([] { return bool(Find<JumpLevelSummaryView>()); }));
        person.Tap("close");
        person.Wait(0.5f);
    }

    void GoHome() {
        person.Tap("Back"); // from the level's page to the map
        person.Wait(0.5f);
        person.Tap("Back");
        person.Tap("Close");
        EXPECT_TRUE(person.WaitUntil([] { return bool(Find<HomeView>()); }));
    }

    // Of each open level.
    static std::vector<float> StarsOnTheMap() {
        std::vector<float> stars;
        // An open level without a record counts as 0, so the length of the list also tells how
        // many levels are open.
        for (const Ref<JumpLevelTileViewModel>& tile :
            ActiveScene().FindAllInChildren<JumpLevelTileViewModel>())
            if (!tile->locked.value())
                stars.push_back(tile->record.value() ? tile->record.value()->stars : 0);
        return stars;
    }

    TestWorld world;
    TestPerson person {world};
};

} // namespace

TEST(BunnyHopRecords, OutliveARestartAndComeBackFromTheBackend) {
    // The folder and the backend outlive all three runs, while the braces below end one run before
    // the next begins.
    const TestFolder data;
    const OwnBackend backend;
    {
        Program first(data, backend);
        // Only the first run meets the introduction and the speed check; the later ones open the
        // map at once.
        first.person.Tap("Let's go");
        first.person.Tap("Got it");
        first.person.Tap("All right");
        first.person.PassSpeedCheck();
        first.OpenMap();
        first.Finish("Level 1", 7);
        first.GoHome();
        first.OpenMap();
        first.Finish("Level 2", 0);
        first.GoHome();
    }
    // Seven cherries earn three stars, none earn one, and the 0 is an open level that has no
    // record yet.
    const std::vector<float> stars {3, 1, 0};
    {
        Program second(data, backend);
        second.OpenMap();
        EXPECT_EQ(Program::StarsOnTheMap(), stars);
        Settings().Delete("bunnyHopRecords");
    }
    Program third(data, backend);
    third.OpenMap();
    // Waits, unlike the second run, because the records have to arrive from the backend first.
    EXPECT_TRUE(third.person.WaitUntil([&] { return Program::StarsOnTheMap() == stars; }));
}
