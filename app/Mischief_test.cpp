/*
 * Uses the application at random while camera, players, backend, window and focus fail and
 * recover, and then demands that it still works. The fixture starts the program and can disturb
 * it, mend it and sort the expected errors from the others. One test stays with a single game and
 * accounts for each recorded round, one pulls the camera's plug in play, and the last visits all
 * places in shuffled order. Everything has to be mended before a test asks for the way home, or a
 * leftover disturbance could block it.
 */
#include "app/AllScenes.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "engine/testing/TestTapper.h"
#include "engine/text/Localization.h"
#include "foundation/catalogue/SetupInstructionVideoStore.h"
#include "foundation/configuration/Utils.h"
#include "foundation/testing/TestReports.h"
#include "gameframework/ingame/AudioSourceManager.h"
#include "gameframework/testing/TestBackend.h"
#include "gameframework/testing/TestPerson.h"
#include "games/drills/reaction/Reaction.h"
#include "games/drills/targets/HittableTarget.h"
#include "home/DevScene.h"
#include "home/HomeView.h"
#include "media/recording/SceneRecordingManager.h"
#include "pose/CvDetectionManager.h"

#include <gmock/gmock.h>

#include <set>

using GameState = ARGameCore::GameState;

// Shows the drawn player while its plug is in.
class LooseCamera : public CameraDevice {
public:
    // The inner camera keeps taking pictures while the plug is out; they are just not passed on.
    // So each picture reports the present state, and putting the plug back takes effect with the
    // next one.
    LooseCamera() {
        camera_.pictureTaken.Subscribe(lifetime_, [this](std::shared_ptr<const CameraPicture> picture) {
            mailbox()->Report(isPluggedIn ? CameraState::Running : CameraState::Missing);
            if (isPluggedIn)
                mailbox()->Deliver(picture);
        });
    }
    // Has to happen here: in the base class's destructor, a virtual call would no longer reach
    // this class's Close(), and camera_ would be gone.
    ~LooseCamera() override { Stop(); }

    std::string name() const override { return "Loose camera"; }

    bool isPluggedIn = true;

private:
    void Open() override { camera_.Start(); }
    void Close() override { camera_.Stop(); }

    VirtualCamera camera_ {{512, 288}};
    // Declared after camera_ and so destroyed before it, which ends the subscription while the
    // camera still exists.
    Lifetime lifetime_;
};

static GameCatalogue ReactionAlone() {
    GameCatalogue games;
    Reaction::AddReaction(games);
    return games;
}

// The application from its first start, with the real network and recording, where things go wrong.
class Mischief : public testing::Test {
protected:
    // Takes a function rather than a catalogue, so that the games are made only once the world
    // exists. The camera is replaced before the first scene loads.
    explicit Mischief(GameCatalogue (*games)() = ReactionAlone) {
        world.services.Get<Cameras>().Replace({camera});
        RegisterAllScenes(world.scenes, games());
        Forget(world.scenes.Load("SplashScene", LoadMode::Single));
    }

    ~Mischief() override {
        Screen::Current().SetSize(sizes[0]);
        TakeErrors();
    }

    template <class T> static Ref<T> Find() { return TestPerson::Find<T>(); }

    void TakeErrors() {
        // Sessions that could not be saved are counted here, because the final sum of rounds needs
        // them.
        for (const std::string& error : world.TakeErrors()) {
            lostSessions += error.starts_with("Failed to save session");
            EXPECT_THAT(error, testing::ContainsRegex(expectedErrors));
        }
    }

    // One draw in three is bad, and then one of six things is chosen. The other draws put the
    // chosen thing in order again, so troubles come and go instead of piling up. The window's size
    // has no bad value and simply changes.
    void Disturb() {
        const bool isBad = Rng().Below(3) == 0;
        switch (Rng().Below(6)) {
        case 0:
            camera->isPluggedIn = !isBad;
            return;
        case 1:
            return world.services.Get<VirtualPlayers>().SetCount(isBad ? 0 : 1);
        case 2:
            backend.isBroken = isBad;
            return;
        case 3:
            backend.isSlow = isBad;
            return;
        case 4:
            return Screen::Current().SetSize(TestTapper::AnyOf(sizes));
        default:
            world.application.SetFocus(!isBad);
            return world.application.SetPaused(isBad);
        }
    }

    // Undoes whatever Disturb() can do, so a new case there needs its counterpart here.
    void MendEverything() {
        camera->isPluggedIn = true;
        world.services.Get<VirtualPlayers>().SetCount(1);
        backend.isBroken = backend.isSlow = false;
        Screen::Current().SetSize(sizes[0]);
        world.application.SetFocus(true);
        world.application.SetPaused(false);
        Texts().locale.Set("en"); // a tap may have chosen another language
    }

    // Else hardly a game would begin.
    void StandStillInSetup() {
        // Returns at once outside the set-up, and gives up after 150 looks if the set-up does not
        // end.
        int frames = 0;
        person.WaitUntil([&] { return !TestPerson::IsIn(GameState::Setup) || ++frames > 150; });
    }

    static void ExpectNothingOfAnEndedRound() {
        if (!TestPerson::IsIn(GameState::Ended))
            return;
        for (const Ref<HittableTarget>& target : ActiveScene().FindAllInChildren<HittableTarget>())
            EXPECT_FALSE(target->IsEnabled());
        EXPECT_FALSE(Find<ARGameCore>()->audioSourceManager->backgroundAudio->IsPlaying());
        EXPECT_FALSE(Find<ARGameCore>()->recordingManager->isRecording());
    }

    static bool HasOpenVideo() {
        // On Linux this folder has a link for each file the process has open. A descriptor may be
        // closed between listing and reading; the error code then yields an empty path instead of
        // an exception. The name is searched for ".mp4" anywhere, as the link of a deleted file
        // ends in " (deleted)".
        for (const auto& open : std::filesystem::directory_iterator("/proc/self/fd"))
            if (std::error_code gone; read_symlink(open, gone).string().find(".mp4") != std::string::npos)
                return true;
        return false;
    }

    // The sound of the last tap dies away.
    void ExpectSilence() {
        for (int frame = 0; frame < 30; ++frame)
            person.WaitForFrame();
        EXPECT_THAT(Mixer().Spectrum(64), testing::Each(0));
    }

    // Testers have no videos. The backend of the tests knows nothing of the console's lists, and one of
    // the developers' buttons throws.
    static constexpr const char* expectedErrors =
        "status 500|Current user not exist|videos/|Failed load video|Failed to download file|get video path|"
        "Value cannot be null|Failed to generate asset image|Test Exception";

    // The first size is the normal one, to which MendEverything() and the destructor return, so it
    // must stay in front.
    static constexpr glm::ivec2 sizes[] {{1920, 1080}, {1024, 768}, {720, 1280}, {2520, 1080}, {64, 1}};

    TestWorld world;
    TestBackend backend;
    TestPerson person {world};
    std::shared_ptr<LooseCamera> camera = std::make_shared<LooseCamera>();
    std::size_t lostSessions = 0;
};

TEST_F(Mischief, LeavesTheApplicationUsable) {
    person.PassSpeedCheck();
    // Ends at the first failure, so that the actions just before it are the ones to look at.
    for (int i = 0; i < TestTapper::ActionCount(300) && !HasFailure(); ++i) {
        TestTapper::Act(person.input);
        if (Rng().Below(8) == 0)
            Disturb();
        if (Rng().Below(2) == 0)
            StandStillInSetup();
        ExpectNothingOfAnEndedRound();
    }
    MendEverything();
    ASSERT_TRUE(person.GoHome());

    person.Tap("Reaction");
    person.Tap("Play");
    // The button may come late or more than once, so it is tapped whenever it is seen, until a
    // target shows that the round has begun.
    ASSERT_TRUE(person.WaitUntil([&] {
        if (const Ref<Button> button = TestPerson::FindButton("Let's play"))
            person.input.Tap(button->object());
        return bool(Find<HittableTarget>());
    }));
    ASSERT_TRUE(person.GoHome());
    // Files may be closed a little after the screen has changed, hence the wait.
    EXPECT_TRUE(person.WaitUntil([] { return !HasOpenVideo(); }));
    ExpectSilence();

    // Each round was sent once.
    const std::size_t rounds = Reported("end_recording").size();
    // Takes new errors before it counts, since a lost session shows only there: of 5 rounds with 2
    // lost, 3 must arrive. More than enough also ends the wait, and is then caught by the
    // comparison below.
    person.WaitUntil([&] { return TakeErrors(), backend.sessions().size() + lostSessions >= rounds; });
    std::set<std::string> saved;
    // An id that cannot be inserted was there before, which means that its round was saved twice.
    for (const TestBackend::GameSession& session : backend.sessions())
        EXPECT_TRUE(saved.insert(session.localId).second) << session.localId;
    EXPECT_EQ(saved.size() + lostSessions, rounds);
    // Otherwise a run in which every session was lost would pass.
    EXPECT_FALSE(saved.empty());
}

TEST_F(Mischief, ACameraThatIsLostInPlayIsMissedAndWelcomedBack) {
    // A label that is not found counts as an empty notice.
    const auto notice = [] {
        const Ref<Label> label = ActiveScene().FindNamed("CameraNotice")->FindInChildren<Label>();
        return label ? label->text() : "";
    };
    person.PassSpeedCheck();
    ASSERT_TRUE(person.GoHome());
    person.Tap("Reaction");
    person.Tap("Play");
    person.Tap("Let's play");
    ASSERT_TRUE(person.WaitUntil([] { return bool(Find<HittableTarget>()); }));
    EXPECT_EQ(notice(), "");

    camera->isPluggedIn = false;
    EXPECT_TRUE(person.WaitUntil([&] { return notice() == "The camera is not plugged in"; }));
    camera->isPluggedIn = true;
    EXPECT_TRUE(person.WaitUntil([&] { return notice() == ""; }));
    // The loss of the camera must not have ended the round.
    EXPECT_TRUE(TestPerson::IsPlaying());
}

// Every game, the settings and the staff's scenes, with mods and without.
class MischiefEverywhere : public Mischief {
protected:
    MischiefEverywhere() : Mischief(AllGames) {
        Utils::build().isProduction = false; // for the key that ends a set-up
        person.frameSeconds = 0.1f;
        for (const auto type : {SetupInstructionType::HalfBody, SetupInstructionType::FullBody})
            SetupInstructionVideoStore {type, true}.SaveToLocal(); // else it has to be watched first
        const GameCatalogue games = AllGames();
        for (Template<GameTile> tile : games.tiles())
            places.push_back(tile.prototype().gameSceneName);
    }

    // Settings and games are opened through the home screen, which must therefore be showing.
    // DevScene also counts as a staff scene, so its key has to be tried before the general case.
    void Open(const std::string& place) {
        if (place == "Settings")
            Find<HomeView>()->settingsButton->Click();
        else if (place == DevScene::sceneName)
            person.input.Tap(Key::D);
        else if (IsForStaff(place))
            Forget(world.scenes.Load(place, LoadMode::Single));
        else
            Find<HomeView>()->PressTile(place, false);
        person.Wait(1);
        // Random taps would sooner or later hit this button, so it is switched off.
        if (const Ref<Button> crash = TestPerson::FindButton("Crash Deliberately"))
            crash->isInteractable = false;
    }

    static bool IsForStaff(const std::string& place) {
        return place == "AdminScene" || place == DevScene::sceneName;
    }

    static bool IsBeforeTheCamera() { return bool(Find<CvDetectionManager>()); }

    // By the buttons that lead on, and there by the keys that end a set-up or a tutorial.
    void GoOn() {
        // S stands here twice and is thus drawn in two of six cases, the others in one of six
        // each.
        static constexpr Key keys[] {Key::Return, Key::S, Key::S, Key::Space, Key::Up, Key::P};
        // Half of the time a button is looked for; if that is not done or none is found, a key is
        // pressed instead.
        if (Rng().Below(2) == 0 || !TapWayOn())
            person.input.Tap(IsBeforeTheCamera() ? TestTapper::AnyOf(keys) : Key::Return);
        person.Wait(0.5f);
    }

    bool TapWayOn() {
        // The order decides: the first name found on the screen is tapped, and only that one.
        for (const char* name :
            {"Skip", "Let's play", "PlayLevel", "Level 1", "1 player", "Practice", "Start", "Play"})
            if (const Ref<Button> button = TestPerson::FindButton(name)) {
                person.input.Tap(button->object());
                return true;
            }
        return false;
    }

    // Players who only tap without a plan hardly ever begin a game.
    void GoBeforeTheCamera() {
        // Up to 20 steps to the camera and 6 more to begin playing, each with half a second's
        // wait, make at most about 13 seconds.
        for (int step = 0; step < 20 && !IsBeforeTheCamera(); ++step)
            GoOn();
        for (int step = 0; step < 6 && IsBeforeTheCamera() && !TestPerson::IsPlaying(); ++step)
            GoOn();
    }

    void Visit(const std::string& place, int actionCount) {
        // Drawn before the place is opened, so that it applies to the visit from its start.
        Utils::build().isModEnabled = Rng().Below(2) == 0;
        Open(place);
        if (place != "Settings" && !IsForStaff(place) && Rng().Below(2) == 0)
            GoBeforeTheCamera();
        for (int i = 0; i < actionCount; ++i) {
            // One action in three leads on, the others are random, and about one in 16 is followed
            // by a disturbance.
            if (Rng().Below(3) == 0)
                GoOn();
            else
                TestTapper::Act(person.input);
            if (Rng().Below(16) == 0)
                Disturb();
            WaitForWorkers();
        }
        MendEverything();
        if (ActiveScene().name == "AdminScene") // with which they have begun the program
            Forget(world.scenes.Load("HomeUIScene", LoadMode::Single));
        if (ActiveScene().name == DevScene::sceneName)
            person.input.Tap(Key::D);
        // A failure leaves only this method; the loop of visits then ends because it asks
        // HasFailure().
        ASSERT_TRUE(person.GoHome()) << "from " << ActiveScene().name;
        ExpectSilence();
        TakeErrors();
    }

    std::vector<std::string> places {"Settings", "AdminScene", DevScene::sceneName};
};

TEST_F(MischiefEverywhere, FindsItsWayHome) {
    person.PassSpeedCheck();
    ASSERT_TRUE(person.GoHome());
    const int placeCount = int(places.size());
    const int actionCount = TestTapper::ActionCount(5 * placeCount);
    // With 20 places, 100 actions would make only 4 visits of 25, so there are 20 visits of 5
    // instead. 1000 actions make 40 visits of 25.
    const int visitCount = std::max(placeCount, actionCount / 25);
    for (int visit = 0; visit < visitCount && !HasFailure(); ++visit) {
        // Shuffled anew whenever all places have had their turn, so none is visited again before
        // the others.
        if (visit % placeCount == 0)
            Rng().Shuffle(places);
        const std::string place = places[visit % placeCount];
        fmt::print("Visit {}: {}\n", visit, place); // the last one, if the program crashes
        // Buffered output would be lost in a crash, and with it the name of the place.
        std::fflush(stdout);
        Visit(place, actionCount / visitCount);
    }
}
