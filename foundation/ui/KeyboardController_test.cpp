/*
 * Drives a KeyboardController with simulated key presses and checks which element is selected
 * afterwards and which buttons were pressed. The fixture puts the controller on the screen, and
 * AddButtons gives it buttons whose name, index and sort order are the same number, so an expected
 * name also tells the place in the order. Presses are noted in a log that TakeLog hands over and
 * empties.
 */
#include "engine/testing/InterfaceTest.h"
#include "engine/ui/interaction/Selection.h"
#include "foundation/ui/AutoScrollOnSelect.h"
#include "foundation/ui/KeyboardController.h"
#include "foundation/ui/PlayButton.h"

using testing::ElementsAre;

class KeyboardControllerTest : public InterfaceTest {
protected:
    void AddButtons(int count) {
        for (int i = 0; i < count; ++i) {
            Button& button = AddNotedButton(screen, std::to_string(i));
            keys.RegisterButton({button, i});
        }
        // Lets the controller start and select its initial button, from which the tests count
        // their moves.
        world.Step(0);
    }

    std::string SelectedAfter(Key key) {
        input.Tap(key);
        return SelectedObject() ? SelectedObject()->name : "nothing";
    }

    Selectable& button(int index) { return *keys.buttons[index].button; }

    KeyboardController& keys = screen.object().Add<KeyboardController>();
};

TEST_F(KeyboardControllerTest, ArrowsGoThroughTheListAndPassOverWhatCannotBeUsed) {
    AddButtons(5);
    EXPECT_EQ(SelectedObject()->name, "0");
    EXPECT_EQ(SelectedAfter(Key::Up), "0");
    // With 1 inactive and 2 not interactable, Down from 0 lands on 3, and Up from 3 passes both
    // again on its way to 0.
    button(1).object().SetActive(false);
    button(2).isInteractable = false;
    EXPECT_EQ(SelectedAfter(Key::Down), "3");
    EXPECT_EQ(SelectedAfter(Key::Right), "4");
    EXPECT_EQ(SelectedAfter(Key::Down), "4");
    EXPECT_EQ(SelectedAfter(Key::Left), "3");
    EXPECT_EQ(SelectedAfter(Key::Up), "0");

    // The selected button is gone, but its place is not: the next Down still searches from there
    // and finds 3.
    button(0).object().DestroyNow();
    EXPECT_EQ(SelectedAfter(Key::Down), "3");
}

// Nine buttons in rows of three: Down adds 3 to the sort order, so 1 leads to 4 and 7. From 7
// there is no 10, so 8 is taken, and from 8 Up leads to 8 - 3 = 5.
TEST_F(KeyboardControllerTest, UpAndDownMoveByARowInAGrid) {
    AddButtons(9);
    keys.selectWithSortOrder = true;
    keys.verticalButtonDelta = 3;
    EXPECT_EQ(SelectedAfter(Key::Right), "1");
    EXPECT_EQ(SelectedAfter(Key::Down), "4");
    EXPECT_EQ(SelectedAfter(Key::Down), "7");
    EXPECT_EQ(SelectedAfter(Key::Down), "8"); // there is no row below: the next one
    EXPECT_EQ(SelectedAfter(Key::Down), "8");
    EXPECT_EQ(SelectedAfter(Key::Up), "5");
}

TEST_F(KeyboardControllerTest, SelectionStartsAgainWhenTheViewIsBackInFront) {
    AddButtons(3);
    SelectedAfter(Key::Down);
    keys.SetEnabled(false);
    // A disabled controller ignores the key, so the selection stays at 1. Enabling it starts again
    // at 0.
    EXPECT_EQ(SelectedAfter(Key::Down), "1");
    keys.SetEnabled(true);
    EXPECT_EQ(SelectedObject()->name, "0");
    EXPECT_EQ(SelectedAfter(Key::Right), "1");

    keys.buttons.clear(); // what another view had selected is not pressed from here
    keys.SetEnabled(false);
    keys.SetEnabled(true);
    EXPECT_EQ(SelectedAfter(Key::Down), "nothing");
}

TEST_F(KeyboardControllerTest, SomeKeysPressAButtonOfTheirOwn) {
    AddButtons(2);
    Button& up = AddNotedButton(screen, "up");
    Button& enter = AddNotedButton(screen, "enter");
    keys.onUpArrowButton = up;
    keys.onEnterButton = enter;
    keys.onEscapeButton = AddNotedButton(screen, "escape");
    SelectedAfter(Key::Down);

    // Escape presses its button and leaves the selection alone, while Return clears it.
    EXPECT_EQ(SelectedAfter(Key::Escape), "1");
    EXPECT_EQ(SelectedAfter(Key::Return), "nothing");
    EXPECT_EQ(SelectedAfter(Key::Up), "nothing");
    EXPECT_THAT(TakeLog(), ElementsAre("escape", "enter", "up"));

    // Own buttons that cannot be used give their keys back: Up moves from 1 to 0 again, and Return
    // presses what is selected.
    up.isInteractable = enter.isInteractable = false;
    EXPECT_EQ(SelectedAfter(Key::Up), "0");
    EXPECT_EQ(SelectedAfter(Key::Return), "0");
    EXPECT_THAT(TakeLog(), ElementsAre("0")); // pressed as any selected element is
}

TEST_F(KeyboardControllerTest, ReturnStartsAGameOnce) {
    class NotedPlayButton : public PlayButton {
    public:
        std::vector<std::string>* log = nullptr;
        void PlayButtonDidClicked() override { log->push_back("play"); }
    };
    AddButtons(1);
    button(0).object().Add<NotedPlayButton>().log = &log;
    input.Tap(Key::Return);
    input.Tap(Key::JoystickButton0);
    // One entry for each of the two keys, and no "0" between them: the button itself was not
    // pressed.
    EXPECT_THAT(TakeLog(), ElementsAre("play", "play"));
}

TEST_F(KeyboardControllerTest, ButtonsStayInOrder) {
    // The entries share one button, so only the sort order tells them apart.
    Button& any = AddNotedButton(screen, "any");
    const auto orders = [&] {
        std::vector<int> found;
        for (const KeyboardControlButton& entry : keys.buttons)
            found.push_back(entry.sortOrder);
        return found;
    };
    for (const int order : {7, 0, 3, 5})
        keys.RegisterButton({any, order});
    EXPECT_THAT(orders(), ElementsAre(0, 3, 5, 7));
    // No entry has the order 4, so this changes nothing. Only the button and order together name
    // an entry.
    keys.DeregisterButton({any, 4});
    keys.DeregisterButton({any, 3});
    EXPECT_THAT(orders(), ElementsAre(0, 5, 7));
}

// Ten buttons of height 100 make a list of 1000 in a view of 400, so its position runs from 0 to
// 600.
TEST_F(KeyboardControllerTest, ASelectedButtonIsScrolledIntoView) {
    ScrollView& list = AddScrollView(screen, {.spacing = 0, .place = Center({}, {600, 400})});
    keys.autoScrollOnSelect = true;
    keys.scrollRect = list;
    keys.scrollPadding = 10;
    for (int i = 0; i < 10; ++i) {
        Button& button = AddNotedButton(*list.content, std::to_string(i), Center({}, {300, 100}));
        button.object().Add<AutoScrollOnSelect>();
        keys.RegisterButton({button, i});
    }
    world.Step(0);
    const auto positionAfter = [&](int presses) {
        while (presses-- > 0)
            input.Tap(Key::Down);
        // Gives the scrolling time to come to rest before the position is read.
        world.Step(0.3f);
        world.Step(0.3f);
        return list.content->anchoredPosition().y;
    };
    EXPECT_EQ(positionAfter(3), 0); // 0 to 3 can be seen
    // Button 4 ends at 500: 500 - 400 + 10 of padding = 110.
    EXPECT_NEAR(positionAfter(1), 110, 1);
    // Button 9 would need 1000 - 400 + 10 = 610, which is limited to 600.
    EXPECT_NEAR(positionAfter(5), 600, 1); // the last one, at the end of the list
    keys.SelectButtonWithSortOrder(1);
    // Button 1 begins at 100, above what is seen, so its upper edge counts: 100 - 10 = 90.
    EXPECT_NEAR(positionAfter(0), 90, 1);
}
