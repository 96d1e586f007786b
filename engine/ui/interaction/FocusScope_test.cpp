#include "engine/ui/interaction/FocusScope.h"

#include "engine/input/Keys.h"
#include "engine/testing/InterfaceTest.h"
#include "engine/ui/interaction/ArrowNavigation.h"
#include "engine/ui/interaction/Selection.h"

using testing::ElementsAre;
using testing::IsEmpty;

class FocusScopeTest : public InterfaceTest {
protected:
    // With two buttons that lie beside those of the other screens. The second one has the focus.
    Canvas& OpenScreen(const std::string& name, int order) {
        Canvas& opened = AddScreen(ActiveScene(), {.name = name, .order = order});
        opened.object().Add<FocusScope>();
        opened.object().Add<ArrowNavigation>();
        AddNotedButton(opened, name + " 1", TopLeft({0, 100.0f * float(order)}));
        Select(AddNotedButton(opened, name + " 2", TopRight({0, 100.0f * float(order)})).object());
        return opened;
    }

    Texts PressedBy(std::initializer_list<Key> keys) {
        for (const Key key : keys)
            input.Tap(key);
        return TakeLog();
    }
};

TEST_F(FocusScopeTest, TheFrontScreenHasTheKeysUntilItGoes) {
    OpenScreen("map", 1);
    EXPECT_THAT(PressedBy({Key::Return}), ElementsAre("map 2"));
    Canvas& question = OpenScreen("question", 5);
    EXPECT_THAT(PressedBy({Key::Return, Key::Left, Key::Return}), ElementsAre("question 2", "question 1"));

    Canvas& behind = OpenScreen("behind", 3); // as when a scene loads below an overlay
    Select(*behind.object().FindNamed("behind 1"));
    EXPECT_THAT(PressedBy({Key::Return}), ElementsAre("question 1"));

    question.SetEnabled(false);
    EXPECT_THAT(PressedBy({Key::Return}), ElementsAre("behind 1"));
    question.SetEnabled(true);
    EXPECT_THAT(PressedBy({Key::Return}), ElementsAre("question 1"));
    question.object().Destroy();
    behind.object().SetActive(false);
    EXPECT_THAT(PressedBy({Key::Return}), ElementsAre("map 2"));
    behind.object().SetActive(true);
    EXPECT_THAT(PressedBy({Key::Return}), ElementsAre("behind 1"));
}

TEST_F(FocusScopeTest, WhatLiesBehindTheFrontScreenCannotBeTapped) {
    Canvas& map = OpenScreen("map", 1);
    Button& onMap = *map.object().FindNamed("map 1")->Find<Button>();
    Canvas& question = OpenScreen("question", 2); // which does not cover it
    Button& notice = AddNotedButton(AddScreen(ActiveScene(), {.order = 3}), "notice", BottomCenter());
    input.Tap(onMap.object());
    EXPECT_THAT(TakeLog(), IsEmpty());
    input.Tap(notice.object());
    input.Tap(*question.object().FindNamed("question 1"));
    EXPECT_THAT(TakeLog(), ElementsAre("notice", "question 1"));
    question.object().Destroy();
    world.Step(0);
    input.Tap(onMap.object());
    EXPECT_THAT(TakeLog(), ElementsAre("map 1"));
}

TEST_F(FocusScopeTest, AScreenThatIsShownAgainIsNotInFrontOfNewerOnesOfItsOrder) {
    Canvas& map = OpenScreen("map", 1);
    AddNotedButton(map, "covered", Center());
    Canvas& question = OpenScreen("question", 1);
    Button& covering = AddNotedButton(question, "covering", Center());
    map.object().SetActive(false);
    map.object().SetActive(true);
    EXPECT_THAT(PressedBy({Key::Return}), ElementsAre("question 2"));
    input.Tap(covering.object());
    EXPECT_THAT(TakeLog(), ElementsAre("covering"));
}

TEST_F(FocusScopeTest, TypingEndsWhenAnotherScreenComes) {
    Canvas& form = OpenScreen("form", 1);
    TextField& field = AddTextField(form, {.place = Center()});
    field.Focus();
    input.Type("a");
    OpenScreen("question", 2);
    input.Type("b");
    EXPECT_EQ(field.text(), "a");
    EXPECT_THAT(PressedBy({Key::Return}), ElementsAre("question 2"));
}
