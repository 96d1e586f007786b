/*
 * Checks how views are stacked, shown, faded, focused and closed, and which dialogs the manager
 * puts up. The tests create views below the manager's object, open or close them, and move time on
 * with world.Step, because fades need frames to finish. What the views signal goes into one shared
 * log, in the order it happens. Stack, log and active objects are checked separately since they
 * change at different moments: a closing view leaves the stack at once, but its object stays
 * active until it has faded out.
 */
#include "engine/device/Desktop.h"
#include "engine/device/Device.h"
#include "engine/input/Clipboard.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/testing/TestInput.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Elements.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/interaction/Selection.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/configuration/Utils.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "foundation/testing/TestReports.h"
#include "foundation/ui/AlertDialogView.h"
#include "foundation/ui/HeroView.h"
#include "foundation/ui/KeyboardController.h"
#include "foundation/ui/SceneTransitionView.h"
#include "foundation/ui/ViewManager.h"
#include "foundation/ui/ViewTemplate.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

// Refuses the back key, so only a direct call can close it. It also serves as a second view type
// for the searches by type.
class StubbornView : public View {
    bool OnBackPressed() override { return false; }
};

class ViewManagerTest : public testing::Test {
protected:
    using Texts = std::vector<std::string>;

    ViewManagerTest() {
        manager.allViewsAreClosed.Subscribe(manager, [this] { log.push_back("all closed"); });
    }

    // Creates a view below the manager without opening it. The callbacks run long after this
    // returns, so they hold a copy of the name.
    template <class T = View> T& Add(const std::string& name, int order = 0) {
        T& view = ViewTemplate<T>({.name = name, .order = order}).Instantiate(manager.object());
        view.onViewVisible.Subscribe(view, [this, name] { log.push_back(name + " visible"); });
        view.onViewHidden.Subscribe(view, [this, name] { log.push_back(name + " hidden"); });
        return view;
    }

    // Opens without a fade, so a test can go on without stepping the world. Flags set on the
    // returned view come too late for this opening.
    template <class T = View> T& Open(const std::string& name) {
        T& view = Add<T>(name);
        Forget(manager.OpenView(view, Animated::No));
        return view;
    }

    // Reads the children of the manager's object and not the stack, so a view that is still fading
    // out is listed. The names come in the order of the children, not of the stack.
    Texts ActiveViews() const {
        Texts names;
        for (const auto& child : manager.object().children())
            if (child->IsActive())
                names.push_back(child->name);
        return names;
    }

    // Leaves an empty log behind, so the next check sees only what was signalled since this one.
    Texts TakeLog() { return std::exchange(log, {}); }

    TestWorld world;
    TestInput input;
    // Members are built in the order they stand here: the world and the input exist before the
    // manager is added to the scene.
    ViewManager& manager = ActiveScene().Add("Manager").Add<ViewManager>();
    Texts log;
};

TEST_F(ViewManagerTest, TheNewestViewIsInFront) {
    manager.baseSortingOrder = 10;
    View& a = Add("a", 2);
    View& b = Add("b", 7);
    Forget(manager.OpenView(a));
    Forget(manager.OpenView(b));
    // The first view gets the base plus its own order, 10 + 2 = 12. The second goes one above
    // that, to 13, and not to 10 + 7 = 17, which its own order would give.
    EXPECT_EQ(a.canvas().order, 12);
    EXPECT_EQ(b.canvas().order, 13);
    EXPECT_THAT(TakeLog(), ElementsAre("a visible", "a hidden", "b visible"));

    // A view below the top is refused with a logged error, not an exception, and the stack stays
    // as it was: "b" can still be closed next.
    Forget(manager.CloseView(a));
    EXPECT_THAT(world.TakeErrors(), ElementsAre("View cannot be closed because it is not on top of stack"));
    Forget(manager.CloseView(b));
    EXPECT_THAT(TakeLog(), ElementsAre("a visible"));
    Forget(manager.CloseView(a));
    // Closing the last view raises the signal twice, and neither closing logs a "hidden" for the
    // view that leaves.
    EXPECT_THAT(TakeLog(), ElementsAre("all closed", "all closed"));
    Forget(manager.CloseView(a));
    EXPECT_THAT(world.TakeErrors(), ElementsAre("View cannot be closed because view stack is empty"));
}

TEST_F(ViewManagerTest, AFullScreenHidesWhatIsBelowDownToTheNextOne) {
    Open("a");
    // The flag is set after "b" has been opened, so "a" is still active when "d" arrives. "d" then
    // hides "c" and "b" and stops at "b", which has the flag itself; "a" is left as it is.
    Open("b").disableViewsUnderneath = true;
    Open("c");
    View& d = Add("d");
    d.disableViewsUnderneath = true;
    Forget(manager.OpenView(d, Animated::No));
    EXPECT_THAT(ActiveViews(), ElementsAre("a", "d"));
    Forget(manager.CloseView(d, Animated::No));
    // A frame without any time lets the closed view go before the active ones are counted.
    world.Step(0);
    EXPECT_THAT(ActiveViews(), ElementsAre("a", "b", "c"));
}

TEST_F(ViewManagerTest, ViewsFadeInAndOut) {
    View& view = Add("a");
    const Task<void> opening = manager.OpenView(view);
    // The fade takes between 0.1 and 0.21 seconds: the task still runs after the first step and
    // has ended after the second.
    world.Step(0.1f);
    EXPECT_GT(view.canvasGroup().alpha, 0.4f);
    EXPECT_TRUE(opening.IsRunning());
    world.Step(0.11f);
    EXPECT_EQ(view.canvasGroup().alpha, 1);
    EXPECT_FALSE(opening.IsRunning());

    Forget(manager.CloseView(view));
    // The stack is empty as soon as the closing starts, while the object stays active for the
    // length of the fade.
    EXPECT_THAT(manager.viewStack, IsEmpty());
    world.Step(0.1f);
    EXPECT_THAT(ActiveViews(), ElementsAre("a"));
    world.Step(0.11f);
    world.Step(0);
    EXPECT_THAT(ActiveViews(), IsEmpty());
}

TEST_F(ViewManagerTest, AViewThatIsOpenedAgainWhileItFadesOutStays) {
    // The view comes back once with a fade and once without, as either way has to stop the
    // fade-out that is already running.
    for (const Animated animated : {Animated::Yes, Animated::No}) {
        View& view = Open("a");
        Button& button = AddButton(view, {.label = "Tap", .onClick = [&] { log.push_back("tap"); }});
        Forget(manager.CloseView(view));
        world.Step(0.1f);
        Forget(manager.OpenView(view, animated));
        // Together these steps last 0.3 seconds, longer than a whole fade. A fade-out that went on
        // would have removed the view by now.
        world.Step(0.15f);
        world.Step(0.15f);
        EXPECT_THAT(ActiveViews(), ElementsAre("a"));
        EXPECT_EQ(view.canvasGroup().alpha, 1);
        TakeLog();
        // Full opacity is not enough: the view must take input again after its closing had stopped
        // it.
        input.Tap(button.object());
        EXPECT_THAT(TakeLog(), ElementsAre("tap"));

        Forget(manager.CloseView(view));
        world.Step(0.21f);
        EXPECT_THAT(ActiveViews(), IsEmpty());
    }
}

TEST_F(ViewManagerTest, AKeptViewCanBeOpenedAgain) {
    View& view = Open("a");
    // Without this the view would be destroyed after its fade. Now its object is only made
    // inactive, and the same reference can be opened again.
    view.destroyWhenClosed = false;
    Forget(manager.CloseView(view));
    world.Step(0.21f);
    EXPECT_FALSE(view.object().IsActive());
    Forget(manager.OpenView(view));
    world.Step(0.21f);
    EXPECT_TRUE(view.object().IsActive());
    EXPECT_EQ(view.canvasGroup().alpha, 1);
}

TEST_F(ViewManagerTest, BehindADialogAViewKeepsItsFocusIfItIsToldTo) {
    View& menu = ViewTemplate<View>({.name = "menu"}, [](View& view) {
        view.object().Add<KeyboardController>().buttons = {
            {AddButton(view, {.label = "Play"}), 0}, {AddButton(view, {.label = "Save"}), 1}};
    }).Instantiate(manager.object());
    Forget(manager.OpenView(menu, Animated::No));
    // The first round does not keep the selection and ends on "Play". The second starts from
    // there, so Down leads to "Save", which is still selected after the dialog.
    for (const bool isKept : {false, true}) {
        menu.object().Find<KeyboardController>()->keepsSelection = isKept;
        input.Tap(Key::Down);
        View& dialog = Open("dialog");
        EXPECT_FALSE(SelectedObject());
        Forget(manager.CloseView(dialog));
        // An assertion that ends the test, because the next line reads the name through this
        // reference.
        ASSERT_TRUE(SelectedObject());
        EXPECT_EQ(SelectedObject()->name, isKept ? "Save" : "Play");
    }
}

TEST_F(ViewManagerTest, AViewThatLeavesTakesNoInput) {
    int taps = 0;
    View& view = Open("a");
    Button& button = AddButton(view, {.label = "Close", .onClick = [&] {
                                          ++taps;
                                          Forget(manager.CloseView(view));
                                      }});
    // The button is selected so that Return would reach it as well. No time passes between the
    // inputs, so the second tap and the key meet a view that has only begun to fade.
    Select(button.object());
    input.Tap(button.object());
    input.Tap(button.object());
    input.Tap(Key::Return);
    EXPECT_EQ(taps, 1);
}

TEST_F(ViewManagerTest, AHeroLayerGoesWithTheViewAboveIt) {
    manager.heroLayerTemplate = ViewTemplate<HeroView>({.name = "hero"});
    Open("a");
    Forget(manager.AddHeroLayer());
    View& b = Open("b");
    // The hero layer counts as an entry of its own: "a", the layer and "b". Closing "b" takes the
    // layer along and leaves one.
    EXPECT_EQ(manager.viewStack.size(), 3u);
    Forget(manager.CloseView(b));
    EXPECT_EQ(manager.viewStack.size(), 1u);
}

TEST_F(ViewManagerTest, ManyViewsCanBeClosedAtOnce) {
    const Ref<View> a = Open("a");
    Open("b");
    Open("c");
    TakeLog();
    // The two views leave the stack at once and the task lasts as long as their fade. Unlike
    // CloseView, this does not signal that "a" is visible.
    const Task<void> closing = manager.CloseViewsAbove(a, Animated::Yes);
    EXPECT_EQ(manager.viewStack.size(), 1u);
    EXPECT_TRUE(closing.IsRunning());
    world.Step(0.21f);
    EXPECT_FALSE(closing.IsRunning());
    EXPECT_THAT(TakeLog(), IsEmpty());
    EXPECT_FALSE(manager.CloseViewsAbove(a, Animated::Yes).IsRunning()); // nothing there

    const Ref<View> gone = Open("gone");
    Forget(manager.PopToRootView(Animated::No));
    EXPECT_EQ(manager.topView(), a);
    // A view that is no longer in the stack makes the task fail. The exception comes out when the
    // result is read, not from the call.
    const Task<void> failing = manager.CloseViewsAbove(gone, Animated::No);
    EXPECT_THROW(failing.result(), std::runtime_error);

    Open("b");
    TakeLog();
    Forget(manager.CloseAllViews(Animated::No));
    // "a" is signalled visible as "b" goes. The final signal then comes three times, once more
    // than when CloseView closes the last view.
    EXPECT_THAT(TakeLog(), ElementsAre("a visible", "all closed", "all closed", "all closed"));
}

TEST_F(ViewManagerTest, ViewsAndTemplatesAreFoundByTheirTypes) {
    const Ref<View> lowest = Open<StubbornView>("a");
    Open("b");
    Open<StubbornView>("c");
    // The search gives the lowest match: "a" is found although "c" has the same type and lies in
    // front.
    EXPECT_EQ(manager.FindTopViewOfType<StubbornView>(), lowest);
    EXPECT_FALSE(manager.FindTopViewOfType<HeroView>());

    manager.templates = {ViewTemplate<View>({.name = "plain"}), ViewTemplate<HeroView>({.name = "hero"})};
    EXPECT_EQ(manager.GetTemplate<HeroView>().Instantiate().object().name, "hero");
    // A type without a template throws, while a search for a view that is not open returns an
    // empty reference.
    EXPECT_THROW(manager.GetTemplate<StubbornView>(), std::runtime_error);
    EXPECT_EQ(ViewManager::GetTopViewManager(), Ref<ViewManager>(manager));
}

TEST_F(ViewManagerTest, TheBackKeyClosesTheFrontViewIfThatAgrees) {
    // With an empty stack the key does nothing. Later the first Escape closes "b" and the second
    // is refused by "a", so one view remains.
    input.Tap(Key::Escape);
    Open<StubbornView>("a");
    Open("b");
    input.Tap(Key::Escape);
    input.Tap(Key::Escape);
    EXPECT_EQ(manager.viewStack.size(), 1u);
}

TEST_F(ViewManagerTest, TheBackKeyClosesAnOpenDropDownBeforeItsView) {
    DropDown& dropDown = AddDropDown(Open("a"), {.options = {"7 days", "14 days"}});
    dropDown.Open();
    input.Tap(Key::Escape);
    // One Escape serves one purpose: the first closes the list and leaves the view on the stack,
    // the second closes the view.
    EXPECT_FALSE(dropDown.IsOpen());
    EXPECT_EQ(manager.viewStack.size(), 1u);
    input.Tap(Key::Escape);
    EXPECT_THAT(manager.viewStack, IsEmpty());
}

TEST_F(ViewManagerTest, TheBackKeyEndsTypingBeforeItClosesTheView) {
    TextField& field = AddTextField(Open("a"), {});
    field.Focus();
    input.Type("Ada");
    input.Tap(Key::Escape);
    EXPECT_FALSE(field.isFocused());
    // Leaving the field with Escape keeps what was typed.
    EXPECT_EQ(field.text(), "Ada");
    EXPECT_EQ(manager.viewStack.size(), 1u);
    input.Tap(Key::Escape);
    EXPECT_THAT(manager.viewStack, IsEmpty());
}

TEST_F(ViewManagerTest, OneTransitionAtATimeCoversTheScreen) {
    const auto transition = SceneTransitionView::StandardTemplate();
    // A transition needs a view in the stack; without one the task fails.
    EXPECT_THROW(manager.PushGamePlayTransitionView(transition, 1).result(), std::runtime_error);
    Open("a");
    const Task<Ref<SceneTransitionView>> first = manager.PushGamePlayTransitionView(transition, 0.5f);
    // While the first transition is on its way, a second request ends at once with an empty
    // reference and does not wait.
    EXPECT_FALSE(manager.PushGamePlayTransitionView(transition, 1).result());
    world.Step(0.21f);
    SceneTransitionView& view = *first.result();
    EXPECT_EQ(view.opacity(), 0.5f);

    const auto isLoadingSeen = [&] {
        return view.loadingIndicatorContainer->object().Find<GroupOpacity>()->alpha > 0;
    };
    world.Step(1);
    EXPECT_FALSE(isLoadingSeen());
    // The indicator appears with a delay: still unseen after 0.4 seconds, seen after 0.6. Hiding
    // it works without a step.
    view.ShowLoadingIndicator();
    world.Step(0.4f);
    EXPECT_FALSE(isLoadingSeen());
    world.Step(0.2f);
    EXPECT_TRUE(isLoadingSeen());
    view.HideLoadingIndicator();
    EXPECT_FALSE(isLoadingSeen());
}

TEST_F(ViewManagerTest, TheSimpleOfflineWarningIsShownOnce) {
    // Asks for the warning, waits until its dialog has faded in, and closes it with Return, so
    // that the next call starts with an empty stack.
    const auto isWarned = [&](bool requireOnline) {
        const Task<bool> warning = manager.ShowOfflineWarningPromptIfNeeded(requireOnline);
        world.Step(0.21f);
        const bool isShown = warning.result();
        if (isShown) {
            input.Tap(Key::Return);
            EXPECT_THAT(manager.viewStack, IsEmpty());
        }
        return isShown;
    };
    EXPECT_FALSE(isWarned(true));
    ThisDevice().state.Set({.network = NetworkKind::None});
    // Where being online is optional, the warning comes once. Where it is required, it comes on
    // both calls, whatever was shown before.
    EXPECT_TRUE(isWarned(false));
    EXPECT_FALSE(isWarned(false));
    EXPECT_TRUE(isWarned(true));
    EXPECT_TRUE(isWarned(true));
}

TEST_F(ViewManagerTest, ASlowDeviceIsMentionedOnce) {
    Utils::build().deviceListURL = "https://example.com/devices";
    std::vector<std::string> opened;
    world.services.Get<Desktop>().browser = [&](const std::string& address) { opened.push_back(address); };
    // Stores a measured frame rate as the test result and then asks for the warning, which is
    // decided by that stored result.
    const auto isWarnedAt = [&](double framesPerSecond) {
        PlayerPrefsStore::SetPoseDetectionTestResultToSelect(
            PoseDetectionTestResult {.averageFPS = framesPerSecond});
        const Task<bool> warning = manager.ShowDeviceIncompatiblePromptIfNeeded(GameId::Dribble);
        world.Step(0.21f);
        return warning.result();
    };
    EXPECT_FALSE(isWarnedAt(60));
    EXPECT_TRUE(isWarnedAt(20));
    input.Tap(Key::Right);
    input.Tap(Key::Return); // details: the dialog stays
    EXPECT_THAT(opened, ElementsAre("https://example.com/devices"));
    input.Tap(Key::Left);
    input.Tap(Key::Return);
    EXPECT_THAT(manager.viewStack, IsEmpty());
    // Both buttons report their use, the one that opens the list and the one that closes the
    // dialog.
    EXPECT_EQ(Reported("device_incompatible_prompt_action").size(), 2u);
    EXPECT_FALSE(isWarnedAt(20));

    Utils::build().deviceListURL.clear(); // then there is nothing to read
    // A result of 1 warns again although one of 20 has been mentioned. Without an address the
    // right button is inactive.
    EXPECT_TRUE(isWarnedAt(1));
    EXPECT_FALSE(manager.FindTopViewOfType<AlertDialogView>()->rightButton->object().IsActive());
    EXPECT_FALSE(isWarnedAt(1));
    // Only the warnings at 20 and at 1 are reported as shown; the three calls that returned false
    // add nothing.
    EXPECT_EQ(Reported("show_device_incompatible_prompt").size(), 2u);
}

TEST_F(ViewManagerTest, ARefusedCameraCanBeAllowedInTheSettings) {
    int settingsOpened = 0;
    world.services.Get<Desktop>().settings = [&] { ++settingsOpened; };
    const auto answer = [&](Key way) {
        Forget(manager.OpenCameraPermissionsAlert());
        input.Tap(Key::Return); // nothing is asked before the dialog is there
        // The dialog is on the stack from the start but ignores keys while it fades in, so this
        // Return does not answer it.
        EXPECT_EQ(manager.viewStack.size(), 1u);
        world.Step(0.21f);
        input.Tap(way);
        input.Tap(Key::Return);
        EXPECT_THAT(manager.viewStack, IsEmpty());
        return settingsOpened;
    };
    // The counter runs on across both calls: Left closes the dialog and leaves it at 0, Right
    // raises it to 1.
    EXPECT_EQ(answer(Key::Left), 0);
    EXPECT_EQ(answer(Key::Right), 1);
}

TEST_F(ViewManagerTest, MakersCanCopyWhichSessionTheySee) {
    ActivityBase activity;
    activity.id = GameId::Dribble;
    ViewManager::CopySessionInfo(activity, "xWMyZ4YEGZ", "local_1");
    EXPECT_EQ(ClipboardText(), "xWMyZ4YEGZ, local_1, Dribble");
}
