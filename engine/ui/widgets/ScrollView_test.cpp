/*
 * Drives a view of ten buttons, three of them in sight, with simulated input and steps of 0.02 s.
 * A tapped button puts its name in the log, which so tells whether a press got through. Positions
 * are the content's y, which grows as later buttons come into sight. The last test uses a strip of
 * tiles instead.
 */
#include "engine/ui/widgets/ScrollView.h"

#include "engine/testing/InterfaceTest.h"

using testing::ElementsAre;
using testing::IsEmpty;

class ScrollViewTest : public InterfaceTest {
protected:
    ScrollViewTest() {
        for (int i = 0; i < 10; ++i)
            AddNotedButton(*view.content, std::to_string(i));
        world.Step(0.02f);
    }

    void StepFor(float seconds) {
        for (float time = 0; time < seconds; time += 0.02f)
            world.Step(0.02f);
    }

    float position() const { return view.content->anchoredPosition().y; }

    // Initialised in this order and before the constructor's body, which already needs view, as
    // middle does.
    ScrollView& view =
        AddScrollView(screen, {.spacing = 0, .place = Center({}, {600, 3 * Look::buttonHeight})});
    const float end = 7 * Look::buttonHeight;
    const glm::vec2 middle = view.rectangle().screenCenter();
};

TEST_F(ScrollViewTest, ADragMovesTheContentAndTakesThePressAway) {
    int moves = 0;
    view.moved.Subscribe(view, [&] { ++moves; });
    input.Drag(middle, middle + glm::vec2(0, 100), 1);
    EXPECT_THAT(TakeLog(), IsEmpty());
    EXPECT_GE(position(), 100);
    EXPECT_GT(moves, 10);
    // What is left of the drag's speed would carry the content on. One button height down, "2" is
    // the middle of 1, 2 and 3.
    view.StopMoving();
    view.content->SetAnchoredPosition({0, Look::buttonHeight});
    input.Tap(middle);
    EXPECT_THAT(TakeLog(), ElementsAre("2"));
}

TEST_F(ScrollViewTest, AFlungContentGlidesOnAndStopsAtItsEnd) {
    input.Drag(middle, middle + glm::vec2(0, 100), 0.1f);
    const float atRelease = position();
    StepFor(0.1f);
    EXPECT_GT(position(), atRelease + 10);
    for (int i = 0; i < 5; ++i)
        input.Drag(middle, middle + glm::vec2(0, 300), 0.1f);
    StepFor(2);
    EXPECT_FLOAT_EQ(position(), end);
}

TEST_F(ScrollViewTest, PastItsEndTheContentResistsAndReturns) {
    input.MovePointer(middle);
    input.Press();
    // Pulls 200 past the top; while the press is held, the content hangs at the resisted distance.
    input.MovePointer(middle - glm::vec2(0, 200));
    world.Step(0.02f);
    EXPECT_LT(position(), -50);
    EXPECT_GT(position(), -150);
    input.Release();
    StepFor(1);
    EXPECT_FLOAT_EQ(position(), 0);
}

TEST_F(ScrollViewTest, TheWheelAndCodeBringElementsIntoView) {
    input.MovePointer(middle);
    input.Scroll({0, -1});
    StepFor(0.5f);
    EXPECT_GT(position(), 50);

    const Ref<SceneObject> last = view.object().FindNamed("9");
    view.ScrollTo(UIRectangle::On(*last), 0);
    StepFor(0.5f);
    EXPECT_FLOAT_EQ(position(), end);
    const Ref<SceneObject> second = view.object().FindNamed("1");
    // Zero seconds jump at once, without a step; coming from the end, button 1 enters at the top
    // edge.
    view.ScrollTo(UIRectangle::On(*second), 0, 0);
    EXPECT_FLOAT_EQ(position(), Look::buttonHeight);
}

TEST_F(ScrollViewTest, WhatIsCutOffTakesNoInput) {
    // The view ends 1.5 button heights below its middle, so this lies half a height outside.
    input.Tap(middle + glm::vec2(0, -2 * Look::buttonHeight)); // where "3" would be
    EXPECT_THAT(TakeLog(), IsEmpty());
}

TEST_F(InterfaceTest, AStripSnapsToTheItemInItsMiddle) {
    ScrollView& strip = AddScrollView(
        screen, {.isHorizontal = true, .snapsToItems = true, .spacing = 0, .place = Center({}, {600, 200})});
    for (int i = 0; i < 5; ++i)
        AddTile(*strip.content, {.place = Center({}, {400, 200}), .name = std::to_string(i)});
    world.Step(0.02f);
    const glm::vec2 middle = strip.rectangle().screenCenter();
    // Tile 1 is centred at -300. The drags end near -250, -450 and -210, each closer to that than
    // to where a neighbour would be centred.
    for (const float drag : {-250.0f, -150.0f, 90.0f}) {
        input.Drag(middle, middle + glm::vec2(drag, 0), 2);
        for (int i = 0; i < 30; ++i)
            world.Step(0.02f);
    }
    const Ref<SceneObject> second = strip.object().FindNamed("1");
    EXPECT_NEAR(UIRectangle::On(*second).screenCenter().x, middle.x, 0.5f);
}
