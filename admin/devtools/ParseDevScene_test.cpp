/*
 * Works the developer scene as a user does, with keys and clicks, and checks it mainly through the
 * lines it appends to its message text. Each helper reads only what is new since the last reading,
 * so the checks depend on their order. One long test goes through the buttons against a real
 * backend: the device first, then login, recordings and sessions, each building on what came
 * before. Two shorter tests cover the deliberate crash and the messages for a failing server or
 * camera.
 */
#include "admin/devtools/ParseDevScene.h"

#include "admin/devtools/GameDataStoreEditor.h"
#include "admin/devtools/ParseDevSceneController.h"
#include "admin/devtools/ParseDevUICameraPreview.h"
#include "admin/devtools/ParseDevUIVideoPlayer.h"
#include "admin/testing/ToolTest.h"
#include "engine/camera/Cameras.h"
#include "engine/device/Permissions.h"
#include "engine/input/Clipboard.h"
#include "engine/net/Http.h"
#include "engine/render/Image.h"
#include "engine/render/Screen.h"
#include "engine/storage/Files.h"
#include "engine/storage/StoredSettings.h"
#include "engine/testing/TestCamera.h"
#include "engine/testing/TestServer.h"
#include "engine/ui/interaction/Selection.h"
#include "engine/video/VideoPlayer.h"
#include "foundation/common/CurrentUserId.h"
#include "foundation/configuration/Utils.h"
#include "foundation/settings/GameDataStore.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "foundation/ui/AlertDialogView.h"
#include "gameframework/views/history/SessionVideoView.h"
#include "gameframework/views/history/SessionVideoViewModel.h"
#include "home/survey/SurveyManager.h"

#include <csignal>
#include <set>

using testing::Contains;
using testing::ContainsRegex;
using testing::HasSubstr;
using testing::SizeIs;
using testing::StartsWith;

// OpenDevScene must run before the other helpers, because it finds the controller whose text they
// read.
class DeveloperScene : public ToolTest {
protected:
    DeveloperScene() {
        Utils::build().isProduction = false;
        GameDataStore::instance().isHomeUISceneInitialized =
            true; // or its speed check would change the model
        Settings().SetInteger("isOnboarded", 1);
        // The test camera takes the place of the machine's own, so a test decides when there is a
        // picture. The member is already made here, since members are initialized before the
        // constructor's body.
        world.services.Get<Cameras>().Replace({camera});
        Register({PlainTile(GameId::Reaction)}, [] {
            const auto minigame = std::make_shared<ActivityBase>();
            minigame->id = GameId::OrderedReaction;
            return std::vector {minigame};
        });
    }

    // Can be called again after a test has left the scene. Each opening has a new controller with
    // an empty text, so the controller is looked up again and reading starts from 0. The small
    // recording size also gives the "_360p" in the file names checked later.
    void OpenDevScene() {
        if (ActiveScene().name != "HomeUIScene")
            Open();
        Press(Key::D);
        controller = FindAny<ParseDevSceneController>();
        controller->recordingQuality = SceneRecorder::Quality::p360;
        readLength = 0;
    }

    // The lines since the last call, once they have these words.
    std::string Read(std::string_view awaited = "\n") {
        // The search begins at readLength, so words in lines already read do not end the wait.
        world.StepUntil(
            [&] { return controller->messagePanelText.find(awaited, readLength) != std::string::npos; });
        // Takes everything up to the end, also lines after the awaited words. With the text
        // "A\nB\n" and readLength 2 it returns "B\n" and moves readLength to 4.
        const std::string lines = controller->messagePanelText.substr(readLength);
        readLength = controller->messagePanelText.size();
        return lines;
    }

    std::string Try(const std::string& button, std::string_view awaited = "\n") {
        Use(button);
        return Read(awaited);
    }

    void Use(const std::string& button) {
        // Kept so that the long test can compare the names with the buttons that the scene really
        // has.
        usedButtons.insert(button);
        Click(button);
    }

    static std::filesystem::path PathIn(const std::string& line) {
        // Cuts from the first slash up to the last full stop, the one that ends the sentence:
        // "Saved video to /a/b.mp4.\n" gives "/a/b.mp4".
        return line.substr(line.find('/'), line.rfind('.') - line.find('/'));
    }

    void TryTheDevice();
    void TryRecording();
    void TryTheBackend();

    const std::shared_ptr<TestCamera> camera = std::make_shared<TestCamera>();
    Ref<ParseDevSceneController> controller;
    std::size_t readLength = 0;
    std::set<std::string> usedButtons;
};

void DeveloperScene::TryTheDevice() {
    EXPECT_THAT(Try("Fetch Remote Config"), StartsWith(R"(Remote config = {")"));
    EXPECT_THAT(Try("Send Conversion Event"), StartsWith("Sent randon Branch event "));
    EXPECT_EQ(Try("Throw Exception"), "Thrown Test Exception.\n");
    // The exception leaves the handler uncaught and must end up in the world's list of errors
    // instead of stopping the test.
    EXPECT_THAT(world.TakeErrors(), Contains("Test Exception"));

    Use("Edit GameDataStore");
    world.Step(0);
    // The last input has to be the one for enableCvDetection, as the next line expects; a field
    // added behind it would break this step.
    Click(FindAny<GameDataStoreEditor>()->valueInputs.back()->object());
    EXPECT_FALSE(GameDataStore::instance().enableCvDetection);
    Use("Edit GameDataStore");
    Utils::build().isEditor = true;
    Use("Log GameDataStore");
    EXPECT_THAT(world.TakeLines(), Contains(HasSubstr("enableCvDetection (bool) = False")));

    const float seed = PlayerPrefsStore::userSeed();
    EXPECT_THAT(Try("New User Seed"), StartsWith("New userSeed = 0."));
    EXPECT_NE(PlayerPrefsStore::userSeed(), seed);
    EXPECT_EQ(Try("Clear Downloaded Games"), "Cleared Addressable caches\n");
    EXPECT_THAT(Try("Check Available Space"), ContainsRegex("^Available size: [0-9]+MB\n$"));

    EXPECT_EQ(Try("Next Pose Model"),
        "Change pose detection model\nfrom: mnv1_fuse3_256p\nto: mnv1_a50_fuse3_256p\n");
    EXPECT_THAT(
        Try("Current Pose Model"), StartsWith("currentModel: mnv1_a50_fuse3_256p\ncurrentProcessorType: "));
    Use("Measure Pose Models");
    // Measuring can outlast a single StepUntil, which gives up after a while, so the wait is
    // repeated until some text arrives.
    while (controller->messagePanelText.size() == readLength) // as long as the networks take
        world.StepUntil([&] { return controller->messagePanelText.size() > readLength; });
    EXPECT_THAT(Read(), ContainsRegex(R"(^\[GPU\] mnv1_a50_fuse5_256p: [0-9]+fps)"));
    // The level is already at its top, so the step up changes nothing. The step down then shows
    // that the level can move.
    EXPECT_EQ(Try("Increase Quality"), "Increased quality level from 2 to 2\n");
    EXPECT_EQ(Try("Decrease Quality"), "Decreased quality level from 2 to 1\n");
    EXPECT_EQ(Try("Current Quality"), "Current quality level is 1\n");
}

void DeveloperScene::TryRecording() {
    EXPECT_EQ(Try("Play / Stop Last Video"), "Please make a recording first.\n");
    EXPECT_EQ(Try("Export Last Video"), "No video to export.\n");
    Use("Start Recording");
    // The controller must drop this second press; taken as a stop or another start, it would
    // disturb the single "Started recording." expected below.
    Use("Start Recording"); // while it starts
    ASSERT_TRUE(world.StepUntil([&] { return camera->IsRunning(); }));
    // The camera runs, but the recording has not begun, so the label must not have changed yet.
    EXPECT_EQ(controller->toggleRecordingButtonText->text(), "Start Recording");
    // Starting waits for a first picture, and without this it would fail as in the last test.
    camera->Show(Image({64, 48}));
    EXPECT_EQ(Read(), "Started recording.\n");
    // One second of recording, which the length of the played video is compared with below.
    Step(1);
    EXPECT_EQ(controller->toggleRecordingButtonText->text(), "Stop Recording");
    EXPECT_TRUE(controller->cameraPreview->IsActive() && controller->cameraPreviewScript->rawImage->picture);
    // Buttons are clicked by the name of their object, which stays "Start Recording" while the
    // label changes. This press therefore stops.
    EXPECT_THAT(Try("Start Recording"), StartsWith("Saved recording to "));
    EXPECT_FALSE(camera->IsRunning());
    // One recording leaves two files, the video and its thumbnail, both waiting in the upload
    // folder.
    EXPECT_THAT(Try("List Session Files"),
        ContainsRegex("^Upload Directory: \n[^\n]*_360p[^\n]*\n[^\n]*_360p[^\n]*\n\nCache Directory: \nTemp "
                      "Directory: \n$"));

    const VideoPlayer& player = *controller->videoPlayerScript->videoPlayer;
    EXPECT_THAT(Try("Play / Stop Last Video"), StartsWith("Loading video from local "));
    ASSERT_TRUE(world.StepUntil([&] { return player.IsPrepared(); }));
    EXPECT_NEAR(player.length(), 1, 0.3);
    Try("Play / Stop Last Video");
    EXPECT_TRUE(world.StepUntil([&] { return !controller->videoPlayer->IsActive(); }));

    EXPECT_EQ(ReadFile(PathIn(Try("Export Last Video"))), ReadFile(*controller->lastRecordedVideoPath));
    // A second export must not overwrite the first, so it gets a new name.
    EXPECT_THAT(Try("Export Last Video"), testing::EndsWith("/Recording/recording-2.mp4.\n"));
    EXPECT_FALSE(Image::Load(PathIn(Try("Export Thumbnail"))).IsEmpty());
    EXPECT_EQ(Image::Load(PathIn(Try("Save Screenshot"))).size(), Screen::Current().size());
    EXPECT_THAT(Try("Upload Waiting Files", ".mp4 -> Succeeded"), HasSubstr("_360p.mp4 -> Succeeded\n"));
    // Video and thumbnail are separate uploads that may finish in either order. The whole text is
    // searched, because Read may already have passed the line for the thumbnail.
    ASSERT_TRUE(world.StepUntil(
        [&] { return controller->messagePanelText.find(".jpg -> Succeeded") != std::string::npos; }));
    // Both uploaded files have moved from the upload folder to the cache, hence 2 and 0. Late
    // upload lines can stand before this one, so only a part is matched.
    EXPECT_THAT(Try("Delete Session Files", "Deleted"),
        HasSubstr("Deleted 0 files from temp, 2 files from cache and 0 files from persistent directory.\n"));
    // With the local files gone, the same session has to come from the backend.
    EXPECT_THAT(Try("Play / Stop Last Video"), StartsWith("Loading video from remote "));
    EXPECT_TRUE(world.StepUntil([&] { return player.IsPrepared(); }));
}

void DeveloperScene::TryTheBackend() {
    // Recording uploaded files but created no session, so there is no score yet and 0 is printed.
    EXPECT_EQ(Try("Get Personal Best"), "Best score of orderedReaction: 0\n");
    const std::string created = Try("Create Session");
    ASSERT_THAT(created, StartsWith("Success to create session.\n"));
    const Json session = ParseJson(created.substr(created.find('{')))["createGameSession"]["gameSession"];
    // The session just created is the user's only one, so its score is the best. Scores are whole
    // numbers, which makes the two texts comparable.
    EXPECT_EQ(Try("Get Personal Best"),
        "Best score of orderedReaction: " + std::to_string(session["score"].get<int>()) + "\n");

    ReplaceFile(Album::Folder(Album::Kind::Pictures) / "photo.jpg", "a photo");
    ReplaceFile(Album::Folder(Album::Kind::Pictures) / "notes.txt", "neither a picture nor a video");
    // Use rather than Try, since no line is written until a file has been chosen.
    Use("Upload File");
    // The dialog must hide files whose extension is not in its filter.
    EXPECT_FALSE(ActiveScene().FindNamed("notes.txt"));
    Click("photo.jpg");
    Click("Upload");
    // Waits for the last words of the upload message, because the line "Uploading file" comes
    // first and would end a plain Read too early.
    const std::string uploaded = Read("clipboard");
    EXPECT_THAT(uploaded, HasSubstr("Uploaded file with graphQL: " + ClipboardText() + ".\n"));
    EXPECT_EQ(Wait(SendHttp({.address = ClipboardText()})).body, "a photo");

    Use("View Session");
    Step(0.3f);
    // Viewing a session leaves the developer scene, which destroys the controller. Nothing may use
    // it until OpenDevScene finds the next one.
    EXPECT_FALSE(controller);
    input.Type(session["localId"].get<std::string>());
    Press(*Front<AlertDialogView>()->rightButton);
    ASSERT_TRUE(world.StepUntil([] { return bool(Front<SessionVideoView>()); }));
    EXPECT_EQ(Front<SessionVideoView>()->model()->sessionLocalId, session["localId"].get<std::string>());
    ASSERT_TRUE(world.StepUntil([] { return Front<SessionVideoView>()->missingVideoNote->IsActive(); }));
    EXPECT_THAT(world.TakeErrors(), Contains(StartsWith("Failed to download file"))); // it has none
    Press(Key::Escape);
}

TEST_F(DeveloperScene, DoesWhatEachOfItsButtonsSaysOnTheRealBackend) {
    const OwnBackend backend;
    UseBackend(backend.address());
    OpenDevScene();
    EXPECT_EQ(Read(), "Not logged in.\n");
    // These buttons are tried while the backend may still be starting; the wait for it comes just
    // before the login, which needs it.
    TryTheDevice();
    Wait(WaitForBackend(backend.address()));
    const std::string loggedIn = Try("Log In Anonymously");
    EXPECT_EQ(loggedIn, "Logged In with graphQL. ID = " + CurrentUserId() + ".\n");
    TryRecording();
    TryTheBackend();

    OpenDevScene();
    Use("Satisfaction Survey");
    Step(0.6f);
    ASSERT_TRUE(FindAny<SurveyManager>());
    Press(Key::Escape);
    Step(0.3f);

    OpenDevScene();
    // The new controller finds the user still logged in from before.
    EXPECT_THAT(Read(), StartsWith("Current user ID = " + CurrentUserId()));
    EXPECT_EQ(Try("Clear Player Prefs"), "Player prefs are all cleared.\n");
    EXPECT_FALSE(Settings().Has("isOnboarded"));
    EXPECT_EQ(Try("Log Out"), "Logged out.\n");

    // Both are missing from the record so far: one is clicked at the end of this test, the other
    // would end the process and has a test of its own.
    usedButtons.insert({"Jump Testbed", "Crash Deliberately"}); // below
    // A button added to the scene but not tried above makes this fail, so new buttons need a step
    // in this test.
    for (const Ref<Button>& button : ActiveScene().FindAllInChildren<Button>())
        EXPECT_THAT(usedButtons, Contains(button->object().name));
    world.scenes.Register("ZedudeJumpTestbed", [](SceneObject&) {});
    Click("Jump Testbed");
    Step(0.5f);
    EXPECT_EQ(ActiveScene().name, "ZedudeJumpTestbed");
}

TEST_F(DeveloperScene, CrashesOnRequest) {
    // In this style the child process runs the test again from its start instead of merely
    // forking, which matters in a program with several threads.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    OpenDevScene();
    const auto crash = [this] {
        std::signal(SIGSEGV, SIG_DFL); // in place of the sanitizer's report
        Click("Crash Deliberately");
    };
    EXPECT_EXIT(crash(), testing::KilledBySignal(SIGSEGV), "");
}

TEST_F(DeveloperScene, SaysWhyTheCameraOrTheBackendFailed) {
    // Answers each request with 503, so the failure reaches the controller as an HTTP status with
    // a body.
    TestServer server([](const TestServer::Request&) { return TestServer::Answer(503, "later"); });
    UseBackend(server.address());
    LogInAs("ada");
    OpenDevScene();
    // Drops the opening line about the current user, so that the next reading holds the failure
    // alone.
    Read();
    EXPECT_EQ(
        Try("Create Session"), "Fail to create session.\nStatusCode: Service Unavailable\nContent: later\n");

    // Without permission there is no preview, yet the scene must still be recorded and saved.
    world.services.Get<Permissions>().answers[Permission::Camera] = PermissionAnswer::Denied;
    EXPECT_EQ(Try("Start Recording"), "Started recording.\n"); // without a preview
    Step(1);
    EXPECT_THAT(Try("Start Recording"), StartsWith("Saved recording to "));
    world.services.Get<Permissions>().answers[Permission::Camera] = PermissionAnswer::Granted;
    Use("Start Recording");
    // Now the camera may run but is given no picture. Eleven seconds are longer than the start is
    // willing to wait.
    Step(11);
    EXPECT_EQ(Read(), "Failed to record: The camera gives no picture\n");
    // A failed start has to switch the camera off again and leave the controller ready for another
    // try.
    EXPECT_FALSE(camera->IsRunning() || controller->isRecording);
    world.TakeErrors();
}
