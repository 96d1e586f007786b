/*
 * Drives the developer widgets in a running world: keys, clicks and steps of time go in, and
 * labels, log lines, stored preferences and living objects are checked. The first tests add the
 * widgets they need to a scene themselves, while the last one loads the scene in which they stand
 * together. Build flags and stored preferences are shared state, which a test sets before it
 * relies on them.
 */
#include "admin/devtools/DisableInRelease.h"
#include "admin/devtools/InGameProfileDevUIView.h"
#include "admin/devtools/InGameProfileStats.h"
#include "admin/devtools/ParseDevSceneController.h"
#include "admin/devtools/PasswordProtectView.h"
#include "admin/devtools/ToggleDebugView.h"
#include "admin/devtools/ToggleGameDataStoreFlagButton.h"
#include "admin/devtools/UIShowcaseView.h"
#include "admin/testing/ToolTest.h"
#include "engine/storage/Checksum.h"
#include "foundation/FoundationScenes.h"
#include "foundation/analytics/PerfStats.h"
#include "foundation/configuration/Utils.h"
#include "foundation/settings/GameDataStore.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "foundation/ui/AlertDialogView.h"

using testing::Contains;
using testing::HasSubstr;

using DebugWidgets = ToolTest;

TEST_F(DebugWidgets, OverlayTheProfileUntilItIsClosedEvenAtTheNextStart) {
    Utils::build().isProduction = false;
    AddProfilingOverlay(world.scenes);
    RegisterFoundationScenes(world.scenes);
    Press(Key::P);
    EXPECT_TRUE(PlayerPrefsStore::showInGameProfileDevUIAtLaunch());
    Step(5);
    EXPECT_THAT(FindAny<PerfStats>()->label->text(), testing::StartsWith("FPS:  30.0  30."));
    // This opacity comes from the manager that opens the overlay, not from the template of the
    // view.
    EXPECT_FLOAT_EQ(FindAny<InGameProfileDevUIView>()->opacity(), 0.6f);
    Press(Key::P);
    EXPECT_FALSE(FindAny<InGameProfileDevUIView>());
    EXPECT_FALSE(PlayerPrefsStore::showInGameProfileDevUIAtLaunch());

    // The stored preference alone has to bring the overlay back when the first scene loads,
    // without a key.
    PlayerPrefsStore::SetShowInGameProfileDevUIAtLaunch(true);
    Load("InitialScene");
    EXPECT_TRUE(FindAny<InGameProfileDevUIView>());
    Utils::build().isProduction = true;
    // In production the key is ignored, so the overlay that is already open stays.
    Press(Key::P);
    EXPECT_TRUE(FindAny<InGameProfileDevUIView>());
}

TEST_F(DebugWidgets, AverageMemoryOverWholeIntervals) {
    struct Steady : InGameProfileStats {
        // Exactly 100 megabytes of 1 << 20 bytes, so that the label shows no rounding.
        std::int64_t GetStats() const override { return 100 << 20; }
    };
    Steady& stats = ActiveScene().Add<Steady>();
    stats.label = AddLabel(AddScreen(ActiveScene()), {.text = ""});
    // Still within the interval of 5 seconds, so the average keeps its first value, 0.
    Step(4.8f);
    EXPECT_EQ(stats.label->text(), "Allocated RAM: 100.0MB   0.0MB");
    // At 5.2 seconds the interval is over, and a constant reading has itself as its average.
    Step(0.4f);
    EXPECT_EQ(stats.label->text(), "Allocated RAM: 100.0MB 100.0MB");
}

TEST_F(DebugWidgets, HideOrFadeWhatIsThereForDevelopers) {
    const Ref<SceneObject> notes = ActiveScene().Add("Notes");
    notes->Add<DisableInRelease>();
    SpriteRenderer& marker = ActiveScene().Add("Marker").Add<SpriteRenderer>();
    ActiveScene().Add<ToggleDebugView>([&](ToggleDebugView& view) {
        view.components = {marker.object()};
        view.enabled = true;
    });
    // The components act when they start, so the world has to move on before anything can be
    // checked.
    Step(0.1f);
    EXPECT_FALSE(notes->IsActive());
    EXPECT_FLOAT_EQ(marker.color.alpha, 100.0f / 255);
}

TEST_F(DebugWidgets, DoWithoutTheElementsThatASceneLeavesOut) {
    SceneObject& object = ActiveScene().Add("Flag");
    // The text says off while the flag is on; the start of the button component has to correct it.
    // There is no button here, only a label.
    Label& text = AddLabel(AddScreen(object), {.text = "Video frame (off)"});
    ToggleGameDataStoreFlagButton& flag = object.Add<ToggleGameDataStoreFlagButton>(
        [](ToggleGameDataStoreFlagButton& added) { added.fieldName = "enableVideoFrame"; });
    const Ref<PasswordProtectView> cover = ActiveScene().Add("Cover").Add<PasswordProtectView>();
    cover->shasum = ChecksumOf("sesame");
    ParseDevSceneController& tools = ActiveScene().Add<ParseDevSceneController>();
    Step(0.1f);
    EXPECT_EQ(text.text(), "Video frame (on)");
    flag.ToggleFlag();
    EXPECT_EQ(text.text(), "Video frame (off)");

    cover->OnSubmitPassword("open");
    // A wrong password leaves the cover in place.
    EXPECT_TRUE(cover);
    cover->OnSubmitPassword("sesame");
    // The cover is looked for after a step, which leaves time for its removal.
    Step(0.1f);
    EXPECT_FALSE(cover);

    // With nobody logged in and no player in the scene, the handler has to report both in its text
    // instead of failing.
    tools.GetSessionVideoButtonPressed();
    EXPECT_EQ(tools.messagePanelText, "Not logged in.\nFailed to locate VideoPlayer.\n");
}

TEST_F(DebugWidgets, CanBeTriedInTheirScene) {
    Utils::build().isEditor = true;
    Load("DebugWidgetsScene");
    // The doubled commas belong to the format: an object adds one after its brace, and the list
    // around it adds another.
    EXPECT_THAT(world.TakeLines(),
        Contains(HasSubstr("(extra): {int : 12, float : 13.356, double : 3.1415926535897, array : [text, 3, "
                           "3.3335, {key : value, },, ], , nested : {")));

    // The object's name ends with a space, which the searches have to repeat.
    Click("enableVideoFrame ");
    EXPECT_FALSE(GameDataStore::instance().enableVideoFrame);
    EXPECT_EQ(ActiveScene().FindNamed("enableVideoFrame ")->Find<Button>()->label->text(),
        "enableVideoFrame (off)");

    Click("Input Prompt Dialog");
    Step(0.3f);
    input.Type("hello");
    Press(*FindAny<AlertDialogView>()->leftButton);
    EXPECT_THAT(world.TakeLines(), Contains(HasSubstr("Input = hello")));
    EXPECT_FALSE(FindAny<AlertDialogView>());

    Click("Hero");
    Step(0.6f);
    // Takes the last button of the scene for the enlarged copy; a button added behind it would be
    // found instead.
    const Ref<Button> clone = ActiveScene().FindAllInChildren<Button>().back();
    EXPECT_EQ(clone->rectangle().size(), FindAny<UIShowcaseView>()->canvas().rectangle().size());
    Click(clone->object());
    EXPECT_FALSE(clone);

    const Transform& tweened = ActiveScene().FindNamed("Tweened")->transform();
    const glm::vec3 rest = tweened.position();
    // The key moves the object by more than 200 at once, and a second later it is back at rest.
    input.Tap(Key::A);
    EXPECT_GT(tweened.position().x, rest.x + 200);
    Step(1);
    EXPECT_LT(glm::distance(tweened.position(), rest), 0.01f);
}
