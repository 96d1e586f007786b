/*
 * Checks the alert dialog from the outside: a test opens one through a real ViewManager in a test
 * world, sends keys, taps and text, and looks at the elements or at what was noted. Open drives
 * the world until the dialog is there, and Note makes button actions that write into the shared
 * log. Tests that open several dialogs clear the log in between, as the order of its entries is
 * what they compare.
 */
#include "engine/device/Desktop.h"
#include "engine/testing/TestInput.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Elements.h"
#include "engine/ui/interaction/Selection.h"
#include "foundation/performance/DeviceCompatibilityLevel.h"
#include "foundation/ui/AlertDialogView.h"
#include "foundation/ui/AlertDialogViewModel.h"
#include "foundation/ui/ViewManager.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

class AlertDialogViewTest : public testing::Test {
protected:
    AlertDialogView& Open(std::shared_ptr<AlertDialogViewModel> model) {
        // Opening is a task that needs time in the world to pass, so its result is read only after
        // the steps. The second step adds no time.
        const Task<Ref<AlertDialogView>> opening = manager.OpenAlertDialog(std::move(model));
        world.Step(0.21f);
        world.Step(0);
        return *opening.result();
    }

    AlertDialogView& Open(const AlertDialogViewModel::Options& options) {
        return Open(std::make_shared<AlertDialogViewModel>(options));
    }

    AlertDialogViewModel::Action Note(const char* text) {
        // The action keeps the pointer and not a copy of the words, so pass string literals or
        // something else that outlives the dialog.
        return [this, text] { log.push_back(text); };
    }

    TestWorld world;
    TestInput input;
    // Members are initialized in the order of their declaration. The world must stay above this
    // one, so that it exists when ActiveScene is called.
    ViewManager& manager = ActiveScene().Add("Manager").Add<ViewManager>();
    std::vector<std::string> log;
};

TEST_F(AlertDialogViewTest, ShowsWhatTheModelHas) {
    AlertDialogView& dialog = Open({.title = "Offline", .leftButtonText = "OK"});
    EXPECT_EQ(dialog.titleText->text(), "Offline");
    EXPECT_TRUE(dialog.leftButton->object().IsActive());
    EXPECT_FALSE(dialog.rightButton->object().IsActive());
    EXPECT_FALSE(dialog.contentText->object().IsActive());
    EXPECT_FALSE(dialog.inputField->object().IsActive());

    // The label is expected to keep its old words when the title becomes empty, while the other
    // elements appear and vanish as their texts are set or removed.
    dialog.model()->title.Set("");
    dialog.model()->content.Set("No network");
    dialog.model()->leftButtonText.Set(std::nullopt);
    dialog.model()->rightButtonText.Set("Help");
    EXPECT_EQ(dialog.titleText->text(), "Offline");
    EXPECT_TRUE(dialog.contentText->object().IsActive());
    EXPECT_FALSE(dialog.leftButton->object().IsActive());
    EXPECT_TRUE(dialog.rightButton->object().IsActive());
}

TEST_F(AlertDialogViewTest, TheMainButtonHasTheFocusAndTheOtherOneIsNextToIt) {
    Open({.leftButtonText = "Not now",
        .rightButtonText = "Settings",
        .onTapLeftButton = Note("left"),
        .onTapRightButton = Note("right")});
    // The focus starts on the right button, so the first Return notes "right". Left moves to the
    // other button and the second Return notes "left", which also shows that a tap alone does not
    // close the dialog.
    input.Tap(Key::Return);
    input.Tap(Key::Left);
    input.Tap(Key::Return);
    EXPECT_THAT(log, ElementsAre("right", "left"));

    log.clear();
    Open(AlertDialogViewModel::DeviceOfflineAlert(Note("OK")));
    // A tap outside the dialog must neither press the button nor take the focus from it, or the
    // Return below would note nothing.
    input.Tap({5, 5}); // beside it
    input.Tap(Key::Return);
    EXPECT_THAT(log, ElementsAre("OK"));

    log.clear();
    Open(AlertDialogViewModel::VideoDeleteAlert(Note("cancel"), Note("delete")));
    // VideoDeleteAlert starts on the left, so the same key notes "cancel" first here.
    input.Tap(Key::Return);
    input.Tap(Key::Right);
    input.Tap(Key::Return);
    EXPECT_THAT(log, ElementsAre("cancel", "delete"));
}

TEST_F(AlertDialogViewTest, AnAddressIsTypedAndCheckedBeforeItIsSaved) {
    AlertDialogView& dialog = Open(AlertDialogViewModel::NotifyMeEnterEmailAlert());
    dialog.model()->onTapRightButton.Subscribe(dialog, Note("saved"));
    const auto isMarkedRed = [&] {
        return dialog.inputField->object().Find<ShapeImage>()->color
            == AlertDialogViewModel::warningColor.WithAlpha(0.3f);
    };
    // The capital A is outside the pattern's a-z, which makes this address a wrong one.
    input.Type("Ada@example.com");
    EXPECT_EQ(dialog.inputField->text(), "Ada@example.com");
    // The first Return leaves the field and the second presses the right button. The wrong text
    // must hold the tap back, so nothing is noted and the field turns red.
    input.Tap(Key::Return); // to the button
    input.Tap(Key::Return);
    EXPECT_THAT(log, ElementsAre());
    EXPECT_TRUE(isMarkedRed());

    // Correcting the text removes the mark without another press. The focus is still on the right
    // button, so one Return is enough to save.
    dialog.inputField->SetText("ada@example.com");
    EXPECT_FALSE(isMarkedRed());
    input.Tap(Key::Return);
    EXPECT_THAT(log, ElementsAre("saved"));
}

TEST_F(AlertDialogViewTest, KnowsAddresses) {
    AlertDialogView& dialog = Open(AlertDialogViewModel::NotifyMeEnterEmailAlert());
    const auto isValid = [&](const std::string& text) {
        dialog.inputField->SetText(text);
        return dialog.IsInputTextValid();
    };
    for (const char* address : {"a@b.c", "first.last+tag@mail.example-shop.com", "{o'neil}@x1.org"})
        EXPECT_TRUE(isValid(address)) << address;
    // Each text breaks the pattern in its own way, such as a missing dot in the domain, a hyphen
    // at the edge of a part, two dots in a row, or words around the address.
    for (const char* text : {"", "ada", "ada@example", "ada@-x.com", "ada@x-.com", ".ada@x.com", "ada@x..com",
             "ada@x.com.", "to ada@x.com", "ada@x.com,bob@x.com"})
        EXPECT_FALSE(isValid(text)) << text;
    // This text fits the pattern, so it is its length that must get it refused, and without a
    // crash.
    EXPECT_FALSE(isValid(std::string(1'000'000, 'a') + "@x.com"));

    // Without a pattern even the empty text passes, which the list above refuses.
    dialog.model()->inputFieldRegex.Set("");
    EXPECT_TRUE(isValid(""));
}

TEST_F(AlertDialogViewTest, LinksOpenInTheBrowser) {
    std::vector<std::string> opened;
    // Stands in for the real browser and records what it is asked to open.
    world.services.Get<Desktop>().browser = [&](const std::string& address) { opened.push_back(address); };
    AlertDialogView& dialog =
        Open({.title = "Privacy", .content = "<link=https://example.com/privacy>Read all of it</link>"});
    input.Tap(dialog.contentText->object());
    // The title has no link, so this tap must add nothing to the list.
    input.Tap(dialog.titleText->object());
    EXPECT_THAT(opened, ElementsAre("https://example.com/privacy"));
}

TEST_F(AlertDialogViewTest, OpensAboveAnotherViewAndClosesThroughItsManager) {
    const Ref<AlertDialogView> first = Open({.title = "First"});
    const auto model = std::make_shared<AlertDialogViewModel>(AlertDialogViewModel::Options {});
    const Task<Ref<AlertDialogView>> second = AlertDialogView::Open(first, model);
    // The second view is on the stack as soon as opening begins, before any time has passed.
    EXPECT_EQ(manager.viewStack.size(), 2u);
    world.Step(0.21f);
    Forget(second.result()->Close());
    EXPECT_EQ(manager.topView(), Ref<View>(first));

    // This dialog was made without a manager and has no model. Asking for its model throws,
    // opening above it gives an empty result at once, and closing it leaves the manager's stack
    // alone.
    AlertDialogView& alone = AlertDialogView::StandardTemplate().Instantiate();
    EXPECT_THROW(alone.model(), std::logic_error);
    EXPECT_FALSE(AlertDialogView::Open(alone, model).result());
    Forget(alone.Close());
    EXPECT_EQ(manager.viewStack.size(), 1u);
}

TEST_F(AlertDialogViewTest, AGoodDeviceNeedsNoWarning) {
    EXPECT_FALSE(AlertDialogViewModel::DeviceIncompatibleAlert(DeviceCompatibilityLevel::Pass));
    // Uses the model without a null check, so it may be called only for levels that have a dialog.
    const auto title = [](DeviceCompatibilityLevel level) {
        return AlertDialogViewModel::DeviceIncompatibleAlert(level)->title.value();
    };
    EXPECT_EQ(title(DeviceCompatibilityLevel::Warn), "This might be slow");
    EXPECT_EQ(title(DeviceCompatibilityLevel::Block), "This may not run here");
}
