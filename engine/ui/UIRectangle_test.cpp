/*
 * Checks the layout of a child in a parent of 400 x 200, mostly by comparing the corners that come
 * out in the world. The fixture makes both anew for each test; a test then places the child,
 * changes one of the two and looks at the area, the offsets or the events.
 */
#include "engine/ui/UIRectangle.h"

#include "engine/testing/TestWorld.h"
#include "engine/ui/Place.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

class UIRectangleTest : public testing::Test {
protected:
    // The corners as seen from the parent's lower left.
    static std::vector<float> AreaOf(const UIRectangle& rectangle) {
        const auto corners = rectangle.worldCorners();
        return {corners[0].x, corners[0].y, corners[2].x, corners[2].y};
    }

    UIRectangle& AddParent() {
        UIRectangle& rectangle = UIRectangle::On(ActiveScene().Add("parent"));
        // With the pivot in the lower left corner at the world's origin, world coordinates are
        // also those seen from that corner.
        rectangle.SetPivot({0, 0});
        rectangle.SetSizeDelta({400, 200});
        return rectangle;
    }

    // Members are made in this order, and each needs the one before: the parent a scene, the child
    // its parent.
    TestWorld world;
    UIRectangle& parent = AddParent();
    UIRectangle& child = UIRectangle::On(parent.object().Add("child"));
};

// In the first case the top edge is 20 below 200, so the area reaches from 130 to 180. On an axis
// without an edge 20 counts up: the middle of 100 becomes 120, from 95 to 145.
TEST_F(UIRectangleTest, PlacesCountInwardFromEdgesAndCorners) {
    const struct {
        Place place;
        std::vector<float> area;
    } cases[] {
        {TopLeft({10, 20}, {100, 50}), {10, 130, 110, 180}},
        {BottomRight({10, 20}, {100, 50}), {290, 20, 390, 70}},
        {Center({10, 20}, {100, 50}), {160, 95, 260, 145}},
        {MiddleRight({10, 20}, {100, 50}), {290, 95, 390, 145}},
        {Stretched(10, 20, 30, 40), {10, 40, 370, 180}},
        {TopStrip(50, 10, 5), {5, 140, 395, 190}},
        {RightStrip(50, 10), {340, 0, 390, 200}},
    };
    for (const auto& [place, area] : cases) {
        place.ApplyTo(child);
        EXPECT_EQ(AreaOf(child), area);
    }
}

TEST_F(UIRectangleTest, CornersComeInTheirOrderAndFollowScaleAndRotation) {
    Center({}, {100, 50}).ApplyTo(child);
    parent.transform().SetLocalScale(glm::vec3(2));
    child.transform().SetLocalRotation(glm::angleAxis(glm::radians(90.0f), glm::vec3(0, 0, 1)));
    const auto corners = child.worldCorners();
    // The parent's scale takes the child's middle from {200, 100} to {400, 200} and its size to
    // 200 x 100. The quarter turn then brings the bottom left corner to the lower right, so the
    // list starts at {450, 100}.
    const glm::vec3 expected[] {{450, 100, 0}, {350, 100, 0}, {350, 300, 0}, {450, 300, 0}};
    for (int i = 0; i < 4; ++i)
        EXPECT_LT(glm::distance(corners[std::size_t(i)], expected[i]), 0.01f) << i;
    EXPECT_TRUE(child.ContainsScreenPoint({360, 290}));
    EXPECT_FALSE(child.ContainsScreenPoint({460, 200}));

    child.transform().SetLocalScale(glm::vec3(0)); // a panel that has shrunk away takes no taps
    EXPECT_FALSE(child.ContainsScreenPoint({360, 290}));
}

TEST_F(UIRectangleTest, AChildFollowsItsParentAndTellsOfItsNewSize) {
    Stretched(10).ApplyTo(child);
    UIRectangle& corner = UIRectangle::On(child.object().Add("corner"));
    TopRight({5, 5}, {20, 20}).ApplyTo(corner);
    int childChanges = 0, cornerChanges = 0;
    child.sizeChanged.Subscribe(child, [&] { ++childChanges; });
    corner.sizeChanged.Subscribe(corner, [&] { ++cornerChanges; });

    // The child grows with its parent and tells of it once. The corner keeps its 20 x 20 and only
    // moves along, so it stays silent.
    parent.SetSizeDelta({600, 300});
    EXPECT_THAT(AreaOf(child), ElementsAre(10, 10, 590, 290));
    EXPECT_THAT(AreaOf(corner), ElementsAre(565, 265, 585, 285));
    EXPECT_EQ(childChanges, 1);
    EXPECT_EQ(cornerChanges, 0);
}

TEST_F(UIRectangleTest, OffsetsMoveOneEdgeAlone) {
    Stretched().ApplyTo(child);
    // A pivot off the middle, different on each axis, shows up any mistake in how a move is shared
    // between size and position.
    child.SetPivot({0.3f, 0.8f});
    child.SetOffsetMin({10, 20});
    EXPECT_THAT(AreaOf(child), ElementsAre(10, 20, 400, 200));
    child.SetOffsetMax({-30, -40});
    EXPECT_THAT(AreaOf(child), ElementsAre(10, 20, 370, 160));
    EXPECT_EQ(child.offsetMin(), glm::vec2(10, 20));
    child.SetSize(Axis::Horizontal, 100); // around the pivot
    EXPECT_FLOAT_EQ(child.size().x, 100);
    EXPECT_FLOAT_EQ(child.size().y, 140);
}

TEST_F(UIRectangleTest, TheAnchoredPositionKnowsWhereOthersMovedTheObject) {
    BottomLeft({10, 10}, {20, 20}).ApplyTo(child);
    child.transform().SetPosition({50, 60, 0});
    EXPECT_EQ(child.anchoredPosition(), glm::vec2(50, 60));
    // The new size of the parent fits the child again, which must keep the place it was moved to
    // and not return to {10, 10}.
    parent.SetSizeDelta({100, 100});
    EXPECT_EQ(child.anchoredPosition(), glm::vec2(50, 60));
}
