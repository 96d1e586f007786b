/*
 * Checks, on a view of 400 with a content of 1600, that bar and view follow each other by
 * position, drag, tap and arrows.
 */
#include "engine/ui/widgets/ScrollBar.h"

#include "engine/testing/InterfaceTest.h"

using ScrollBarTest = InterfaceTest;

TEST_F(ScrollBarTest, FollowsItsViewAndScrollsIt) {
    ScrollView& view = AddScrollView(screen, {.spacing = 0, .place = Center({}, {400, 400})});
    AddPanel(*view.content, {.place = Center({}, {400, 1600})});
    ScrollBar& bar = AddScrollBar(screen, {.view = view, .place = Center({300, 0}, {30, 400})});
    world.Step(0.1f);
    view.content->SetAnchoredPosition({0, 600});
    world.Step(0.1f);
    EXPECT_FLOAT_EQ(bar.value(), 0.5f);
    EXPECT_FLOAT_EQ(bar.handle->size().y, 100);

    // The handle travels 300 for 1200 hidden units, so 75 down adds 300 to the 600.
    const glm::vec2 onHandle = bar.handle->screenCenter() + glm::vec2(0, 30 * screen.scaleFactor());
    input.Drag(onHandle, onHandle - glm::vec2(0, 75 * screen.scaleFactor()));
    EXPECT_NEAR(view.content->anchoredPosition().y, 900, 1); // no jump to the pointer
    // 10 below the top lies above the handle; bringing its middle there is clamped to 0.
    input.Tap(bar.rectangle().screenCenter() + glm::vec2(0, 190 * screen.scaleFactor()));
    EXPECT_EQ(view.content->anchoredPosition().y, 0);
    EXPECT_FALSE(bar.HandleArrow({0, 1}));
    EXPECT_TRUE(bar.HandleArrow({0, -1}));
}
