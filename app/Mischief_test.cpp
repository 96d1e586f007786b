#include "app/AllScenes.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "engine/testing/TestTapper.h"
#include "engine/text/Localization.h"
#include "foundation/testing/TestReports.h"
#include "gameframework/ingame/AudioSourceManager.h"
#include "gameframework/testing/TestBackend.h"
#include "gameframework/testing/TestPerson.h"
#include "games/drills/reaction/Reaction.h"
#include "games/drills/targets/HittableTarget.h"
#include "media/recording/SceneRecordingManager.h"

#include <gmock/gmock.h>

#include <set>

using GameState = ARGameCore::GameState;

// Shows the drawn player while its plug is in.
class LooseCamera : public CameraDevice {
public:
    LooseCamera() {
        camera_.pictureTaken.Subscribe(lifetime_, [this](std::shared_ptr<const CameraPicture> picture) {
            mailbox()->Report(isPluggedIn ? CameraState::Running : CameraState::Missing);
            if (isPluggedIn)
                mailbox()->Deliver(picture);
        });
    }
    ~LooseCamera() override { Stop(); }

    std::string name() const override { return "Loose camera"; }

    bool isPluggedIn = true;

private:
    void Open() override { camera_.Start(); }
    void Close() override { camera_.Stop(); }

    VirtualCamera camera_ {{512, 288}};
    Lifetime lifetime_;
};

// The application from its first start, with the real network and recording, where things go wrong. Its one
// game is the reaction drill, whose screens and sessions the checks know.
class Mischief : public testing::Test {
protected:
    Mischief() {
        world.services.Get<Cameras>().Replace({camera});
        GameCatalogue games;
        Reaction::AddReaction(games);
        RegisterAllScenes(world.scenes, games);
        Forget(world.scenes.Load("SplashScene", LoadMode::Single));
    }

    ~Mischief() override {
        Screen::Current().SetSize(sizes[0]);
        TakeErrors();
    }

    template <class T> static Ref<T> Find() { return TestPerson::Find<T>(); }

    void TakeErrors() {
        for (const std::string& error : world.TakeErrors()) {
            lostSessions += error.starts_with("Failed to save session");
            EXPECT_THAT(error,
                testing::ContainsRegex(
                    "status 500|Current user not exist|assets/videos/.* cannot be played|Failed load video"));
        }
    }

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

    // By what the screen offers.
    bool GoHome() {
        return person.WaitUntil([&] {
            ExpectNothingOfAnEndedRound();
            if (TestPerson::FindButton("Reaction"))
                return true;
            for (const char* wayOut :
                {"Left", "Stop", "close", "Back", "Close", "Let's go", "Got it", "All right", "Let's play"})
                if (const Ref<Button> button = TestPerson::FindButton(wayOut)) {
                    person.input.Tap(button->object());
                    return false;
                }
            if (Now().frameNumber() % 20 == 0) // a game or a video shows its buttons
                person.input.Tap(glm::vec2(Screen::Current().size()) * glm::vec2(0.02f, 0.4f));
            else if (Now().frameNumber() % 100 == 50) // which closes a survey or a list
                person.input.Tap(Key::Escape);
            return false;
        });
    }

    static bool HasOpenVideo() {
        for (const auto& open : std::filesystem::directory_iterator("/proc/self/fd"))
            if (std::error_code gone; read_symlink(open, gone).string().find(".mp4") != std::string::npos)
                return true;
        return false;
    }

    static constexpr glm::ivec2 sizes[] {{1920, 1080}, {1024, 768}, {720, 1280}, {2520, 1080}, {64, 1}};

    TestWorld world;
    TestBackend backend;
    TestPerson person {world};
    std::shared_ptr<LooseCamera> camera = std::make_shared<LooseCamera>();
    std::size_t lostSessions = 0;
};

TEST_F(Mischief, LeavesTheApplicationUsable) {
    person.PassSpeedCheck();
    for (int i = 0; i < TestTapper::ActionCount(300) && !HasFailure(); ++i) {
        TestTapper::Act(person.input);
        if (Rng().Below(8) == 0)
            Disturb();
        if (Rng().Below(2) == 0)
            StandStillInSetup();
        ExpectNothingOfAnEndedRound();
    }
    MendEverything();
    ASSERT_TRUE(GoHome());

    person.Tap("Reaction");
    person.Tap("Play");
    ASSERT_TRUE(person.WaitUntil([&] {
        if (const Ref<Button> button = TestPerson::FindButton("Let's play"))
            person.input.Tap(button->object());
        return bool(Find<HittableTarget>());
    }));
    ASSERT_TRUE(GoHome());
    EXPECT_TRUE(person.WaitUntil([] { return !HasOpenVideo(); }));
    for (int frame = 0; frame < 30; ++frame) // the sound of the last tap dies away
        person.WaitForFrame();
    EXPECT_THAT(Mixer().Spectrum(64), testing::Each(0));

    // Each round was sent once.
    const std::size_t rounds = Reported("end_recording").size();
    person.WaitUntil([&] { return TakeErrors(), backend.sessions().size() + lostSessions >= rounds; });
    std::set<std::string> saved;
    for (const TestBackend::GameSession& session : backend.sessions())
        EXPECT_TRUE(saved.insert(session.localId).second) << session.localId;
    EXPECT_EQ(saved.size() + lostSessions, rounds);
    EXPECT_FALSE(saved.empty());
}

TEST_F(Mischief, ACameraThatIsLostInPlayIsMissedAndWelcomedBack) {
    const auto notice = [] {
        const Ref<Label> label = ActiveScene().FindNamed("CameraNotice")->FindInChildren<Label>();
        return label ? label->text() : "";
    };
    person.PassSpeedCheck();
    ASSERT_TRUE(GoHome());
    person.Tap("Reaction");
    person.Tap("Play");
    person.Tap("Let's play");
    ASSERT_TRUE(person.WaitUntil([] { return bool(Find<HittableTarget>()); }));
    EXPECT_EQ(notice(), "");

    camera->isPluggedIn = false;
    EXPECT_TRUE(person.WaitUntil([&] { return notice() == "The camera is not plugged in"; }));
    camera->isPluggedIn = true;
    EXPECT_TRUE(person.WaitUntil([&] { return notice() == ""; }));
    EXPECT_TRUE(TestPerson::IsPlaying());
}
