/*
 * Tests online play from end to end. The outer test writes the addresses of the backend and the
 * room server as notes, starts its own executable twice with a filter for the disabled test, and
 * feeds each child a tone until both end or one fails. In a child, the fixture sets up the game
 * and plays one match by rating and one by code. The children keep in step through Exchange, so
 * both must go through the same subjects in the same order.
 */
#include "backend/OwnBackend.h"
#include "backend/ParseGraphQLManager.h"
#include "engine/audio/AudioTap.h"
#include "engine/core/SteadySeconds.h"
#include "engine/net/Http.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/TextField.h"
#include "foundation/catalogue/SetupInstructionVideoStore.h"
#include "foundation/configuration/GlobalConfig.h"
#include "foundation/configuration/Utils.h"
#include "foundation/settings/GameDataStore.h"
#include "gameframework/GameCatalogue.h"
#include "gameframework/ingame/setup/SetupInstructionView.h"
#include "gameframework/testing/MissingVideos.h"
#include "games/pong/PongDemoPlayer.h"
#include "games/pong/SpacePong.h"
#include "games/pong/network/rooms/RoomService.h"
#include "games/pong/network/voice/VoiceFrame.h"
#include "games/pong/setup/VidirIrorWaitingForOpponentView.h"
#include "games/pong/testing/TestPong.h"
#include "pose/CvDetectionManager.h"
#include "pose/networks/MlProcessorUtils.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/stat.h>
#include <sys/wait.h>

#include <complex>
#include <fstream>

namespace VidirIror {
namespace {

// Two processes, each a whole copy of the game with a drawn player before its camera and a tone in its
// microphone, meet through the real room server and keep their users on the real backend. They tell each
// other what people would say aloud by notes in a folder. Nothing here has a time limit of its own.

constexpr const char* names[] = {"Ada", "Bob"};
// They differ, so that a copy which hears only its own microphone can't pass for one that hears
// the other.
constexpr float toneHertz[] = {500, 800};

class Copy : public testing::Test {
protected:
    Copy() {
        GlobalConfig::instance().parseGraphQLEndpoint = ReadNote("backend") + "/graphql";
        RoomService::Current().otherAddress = ReadNote("rooms");
        Utils::build().isProduction = false; // for the keys that give points
        GameDataStore::instance().enableSceneRecorder = false;
        SetupInstructionVideoStore {SetupInstructionType::HalfBody, true}.SaveToLocal();
        world.random.Seed(own + 1);
        person.frameSeconds = 0.16f;
        MlProcessorUtils::settings().networkThreads = 1;
        AddSpacePong(games);
        games.RegisterScenes(world.scenes);
    }

    ~Copy() override { ExpectNoErrorButMissingVideos(world); }

    // The server's clock is the real one, so frames keep to it as well as they can.
    void WaitUntil(const std::function<bool()>& condition) {
        while (!condition()) {
            // Taken before the frame's work, so that the work counts as part of the 0.16 seconds.
            // When it takes longer, the sleep returns at once.
            const auto frameEnd =
                std::chrono::steady_clock::now() + std::chrono::duration<float>(person.frameSeconds);
            person.WaitForFrame();
            std::this_thread::sleep_until(frameEnd);
            // An orphan is given another parent. It leaves at once then, since nobody would feed
            // its microphone or end it any more.
            if (getppid() != parent)
                std::_Exit(1);
        }
    }

    void Tap(const char* text) {
        WaitUntil([&] { return bool(TestPerson::FindButton(text)); });
        person.Tap(text);
    }

    std::string ReadNote(const std::string& name) const {
        std::string text;
        std::getline(std::ifstream(notes / name), text);
        return text;
    }

    // Says something, and waits for what the other says of the same thing.
    std::string Exchange(const std::string& subject, const std::string& text = "done") {
        // Written under a plain name and renamed when whole, so that the other never reads half a
        // note: the file Ada becomes codeAda. The text mustn't be empty, as that reads like a
        // missing note, and a subject serves only once because its notes stay.
        std::ofstream(notes / names[own]) << text;
        std::filesystem::rename(notes / names[own], notes / (subject + names[own]));
        WaitUntil([&] { return !ReadNote(subject + names[1 - own]).empty(); });
        return ReadNote(subject + names[1 - own]);
    }

    void OpenOnline() {
        Tap("Online");
        if (SetupInstructionView::ShouldShowSetupInstructionView(SetupInstructionType::HalfBody))
            Tap("Let's play");
        WaitUntil([] { return bool(PongSetup()); });
        // Long enough that a slow second copy isn't replaced by the computer.
        PongSetup()->waitingForOpponentView->delayForChangeFromOnlineQuickMatchToPlayerVsComputer = 1e9f;
        ActiveScene().Add<PongDemoPlayer>();
    }

    void SaveName(const char* name) {
        WaitUntil([] { return IsAtStep(SetupState::SetupScreenNameView); });
        TestPerson::Find<TextField>()->SetText(name);
        Tap("Save");
    }

    // From four all. Once the ball flies nobody is looked for any more, so that the last point is a short
    // one.
    void PlayMatch(const std::string& match) {
        const Ref<QuantumRunnerManager> runner = PongSetup()->quantumRunnerManager;
        std::string checksum;
        // The checksum is taken at the very change to Ended, so that both copies compare the same
        // moment of the match.
        runner->Listen<EventVidirIrorGameStateChanged>(
            *runner, [&](const EventVidirIrorGameStateChanged& event) {
                if (event.state != VidirIrorGameState::Ended)
                    return;
                checksum = std::to_string(MatchState().Checksum());
            });
        WaitUntil([&] { return runner->run(); });
        // One copy sends for both players; if copy 1 did so too, the points would come twice.
        for (int point = 0; point < 4 && own == 0; ++point)
            runner->SendCommand(VidirIrorDebugCommand {true, true});
        WaitUntil([&] {
            PongSetup()->arGameCore->detectionManager->detectPose =
                MatchState().ball.state < VidirIrorBallState::Playing;
            return TestPerson::IsIn(ARGameCore::GameState::Ended);
        });
        EXPECT_NE(checksum, "");
        // The full stop keeps the note from being empty when no checksum was taken, which would
        // leave the other copy waiting for ever.
        EXPECT_EQ(Exchange("checksum" + match, checksum + "."), checksum + ".");
        WaitUntil([&] { return IsOnScreen(names[0]) && IsOnScreen(names[1]); });
    }

    // As the backend has it, once it has that many games.
    float StoredRating(int games) {
        const std::string token = ParseGraphQLManager::instance().currentUser().value()->sessionToken;
        // Asks again until the count is exactly this one, because the backend may store the result
        // some time after the match has ended.
        while (true) {
            const Task<HttpResponse> answer = SendHttp({.address = ReadNote("backend") + "/parse/users/me",
                .headers = {{"X-Parse-Application-Id", GlobalConfig::instance().parseApplicationId},
                    {"X-Parse-Session-Token", token}}});
            WaitUntil([&] { return !answer.IsRunning(); });
            const Json user = ParseJson(answer.result().body);
            const Json* record = FindMember(user, "eloRatingRecordForVidirIror");
            if (record && ReadMember<std::int32_t>(*record, "numberOfPlayedGames") == games)
                return ReadMember<float>(*record, "rating");
        }
    }

    // In what the loudspeakers play beyond what a recording gets.
    void WaitForTone(float hertz) {
        std::vector<float> recordable;
        bool isHeard = false;
        const AudioTap recording([&](std::span<const float> samples, double) {
            recordable.assign(samples.begin(), samples.end());
        });
        const auto listen = [&](std::span<const float> samples, double) {
            // Measures the tone in the left channel by turning each sample against a wave of that
            // pitch. An amplitude of 0.3 gives about 0.15 after the division, three times the
            // threshold, while other pitches mostly cancel out.
            std::complex<float> sum;
            for (std::size_t pair = 0; pair < samples.size() / 2; ++pair)
                sum += (samples[2 * pair] - recordable[2 * pair])
                    * std::polar(1.0f, glm::two_pi<float>() * hertz * float(pair) / voiceSampleRate);
            isHeard |= samples.size() == 2 * voiceFrameLength && std::abs(sum) / voiceFrameLength > 0.05f;
        };
        const AudioTap loudspeakers(listen, AudioTap::Hears::Everything);
        WaitUntil([&] { return isHeard; });
    }

    const std::filesystem::path notes = std::getenv("PONG_NOTES");
    const int own = std::atoi(std::getenv("PONG_COPY"));
    const pid_t parent = getppid();
    TestWorld world;
    TestPerson person {world};
    GameCatalogue games;
};

// Started twice by the test below.
TEST_F(Copy, DISABLED_Plays) {
    Forget(world.scenes.Load(welcomeSceneName, LoadMode::Single));
    OpenOnline();
    // Ada must have her name before copy 1 tries it, or the refusal below might fall to the wrong
    // one. So the note is sent only once her screen has moved on.
    if (own == 0) {
        SaveName(names[0]);
        WaitUntil([] { return IsAtStep(SetupState::PlayOnlineLandingView); });
    }
    Exchange("named");
    if (own == 1) {
        SaveName(names[0]);
        WaitUntil([] { return IsOnScreen("That name is taken."); });
        SaveName(names[1]);
    }

    Tap("Quick match");
    PlayMatch("ByRating");
    const float firstRating = StoredRating(1);
    // Read before the close, while the scene of the match is still there. From four all, the fifth
    // point wins.
    const bool hasWon =
        MatchState().vidirIrorGame.players[PongSetup()->quantumRunnerManager->run()->localPlayer()].gamePoints
        == 5;
    // Twenty up or down from 400, so that the two ratings add up to 800.
    EXPECT_EQ(firstRating, hasWon ? 420 : 380);
    Tap("close");

    OpenOnline();
    Tap(own == 0 ? "Invite a friend" : "Join a friend");
    const auto& connection = PongSetup()->connectionManager->connectionConfig;
    if (own == 0) {
        WaitUntil([&] { return connection.value().invitationCodeForInvite.has_value(); });
        Exchange("code", connection.value().invitationCodeForInvite->invitationCode);
    } else {
        const std::string code = Exchange("code");
        WaitUntil([] { return IsAtStep(SetupState::PlayWithFriendsJoinView); });
        person.input.Type(code);
        Tap("Join");
    }
    PlayMatch("ByCode");
    const float secondRating = StoredRating(2);
    EXPECT_NE(secondRating, firstRating);
    // What one gains the other loses, so the sum stays 800. The tolerance covers the rounding of
    // float and text.
    EXPECT_NEAR(secondRating + std::stof(Exchange("rating", std::to_string(secondRating))), 800, 0.01);

    WaitForTone(toneHertz[1 - own]);
    // Neither goes on before both have heard, since leaving the screen could silence its tone for
    // the other.
    Exchange("heard");
    Tap("Replay");
    WaitUntil(
        [] { return IsAtStep(SetupState::SetupBodyAndHandView); }); // with the friend, and without a tap
    Exchange("replayed");
}

// SDL's disk driver takes a file for the microphone.
class CopyProcess {
public:
    CopyProcess(const std::filesystem::path& notes, int index) {
        for (std::size_t sample = 0; sample < tone_.size(); ++sample)
            tone_[sample] =
                0.3f * std::sin(glm::two_pi<float>() * toneHertz[index] * float(sample) / voiceSampleRate);
        const std::string microphone = notes / fmt::format("microphone{}", index);
        mkfifo(microphone.c_str(), 0600);
        // Opened for both ends, so that the open doesn't wait for the child and a write after its
        // death raises no signal. Without blocking, a write to a full pipe returns at once.
        microphone_ = open(microphone.c_str(), O_RDWR | O_NONBLOCK | O_CLOEXEC);

        // The shard variables go, because a child that took itself for one shard of several could
        // skip its only test.
        std::vector<std::string> command = {"env", "-u", "GTEST_TOTAL_SHARDS", "-u", "GTEST_SHARD_INDEX",
            "SDL_AUDIODRIVER=disk", "SDL_DISKAUDIOFILEIN=" + microphone, "PONG_NOTES=" + notes.string(),
            fmt::format("PONG_COPY={}", index), std::filesystem::read_symlink("/proc/self/exe"),
            "--gtest_also_run_disabled_tests", "--gtest_filter=Copy.*", "--gtest_brief=1"};
        std::vector<char*> words;
        for (std::string& word : command)
            words.push_back(word.data());
        words.push_back(nullptr);
        posix_spawnp(&process_, words[0], nullptr, nullptr, words.data(), environ);
    }

    ~CopyProcess() {
        // A child already reaped has given up its process number, which might be another's by now,
        // so the signal goes only to one still running.
        if (IsRunning()) {
            kill(process_, SIGKILL);
            waitpid(process_, nullptr, 0);
        }
        close(microphone_);
    }

    void Sing() {
        while (write(microphone_, tone_.data(), sizeof tone_) > 0) {
        }
    }

    bool IsRunning() {
        // waitpid tells of a child's end only once, so the status is kept and not asked for again.
        if (int status = 0; !status_ && waitpid(process_, &status, WNOHANG) != 0)
            status_ = status;
        return !status_;
    }

    bool HasFailed() { return !IsRunning() && status_ != 0; }

private:
    VoiceFrame tone_;
    int microphone_ = -1;
    pid_t process_ = 0;
    std::optional<int> status_;
};

TEST(TwoCopies, MeetByRatingAndByCodeAndPlayAndTalk) {
    const TestWorld world;
    const OwnBackend backend;
    const std::filesystem::path notes = world.dataFolder.path();
    std::ofstream(notes / "backend") << backend.address();
    std::ofstream(notes / "rooms") << RoomService::Current().EnsureAddress();

    // Declared after the world and the backend, so that the copies are ended before what they
    // depend on.
    CopyProcess first(notes, 0), second(notes, 1);
    const double end = SteadySeconds() + 1500; // only so that a fault doesn't hang for ever
    // Ends at the first failure too, since the other copy would wait for its partner's notes until
    // the time is up.
    while ((first.IsRunning() || second.IsRunning()) && !first.HasFailed() && !second.HasFailed()
        && SteadySeconds() < end) {
        first.Sing();
        second.Sing();
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
    }
    EXPECT_FALSE(first.IsRunning() || second.IsRunning());
    EXPECT_FALSE(first.HasFailed() || second.HasFailed());
}

} // namespace
} // namespace VidirIror
