#include "engine/ui/Layout.h"

#include "engine/testing/TestWorld.h"
#include "engine/ui/Place.h"

class LayoutTest : public testing::Test {
protected:
    UIRectangle& AddBox(SceneObject& parent, glm::vec2 size) {
        UIRectangle& box = UIRectangle::On(parent.Add("box"));
        Center({}, size).ApplyTo(box);
        return box;
    }

    static Rect AreaOf(const UIRectangle& rectangle) {
        const auto corners = rectangle.worldCorners();
        return {corners[0], corners[2]};
    }

    template <class T> T& AddLayout(glm::vec2 size) {
        UIRectangle& rectangle = UIRectangle::On(ActiveScene().Add("layout"));
        rectangle.SetPivot({0, 0});
        rectangle.SetSizeDelta(size);
        return rectangle.object().Add<T>();
    }

    TestWorld world;
};

TEST_F(LayoutTest, ARowPutsItsActiveChildrenSideBySide) {
    RowLayout& row = AddLayout<RowLayout>({300, 100});
    row.spacing = 10;
    row.padding = {.left = 20, .right = 20};
    row.horizontalAlignment = HorizontalAlignment::Center;
    row.verticalAlignment = VerticalAlignment::Middle;
    const UIRectangle& first = AddBox(row.object(), {50, 40});
    AddBox(row.object(), {500, 40}).object().SetActive(false);
    UIRectangle& second = AddBox(row.object(), {30, 60});
    LayOut(row.object());
    EXPECT_EQ(AreaOf(first), (Rect {{105, 30}, {155, 70}}));
    EXPECT_EQ(AreaOf(second), (Rect {{165, 20}, {195, 80}}));

    second.object().Add<LayoutElement>().flexibleWidth = 1; // takes what is left
    LayOut(row.object());
    EXPECT_EQ(AreaOf(first), (Rect {{20, 30}, {70, 70}}));
    EXPECT_EQ(AreaOf(second), (Rect {{80, 20}, {280, 80}}));
}

TEST_F(LayoutTest, AColumnGrowsWithItsContent) {
    ColumnLayout& column = AddLayout<ColumnLayout>({200, 0});
    column.spacing = 10;
    column.padding = {.top = 5};
    column.stretchesChildren = true;
    column.object().Add<ContentSizeFitter>().horizontalFit = FitMode::Unconstrained;
    AddBox(column.object(), {50, 40});
    const UIRectangle& last = AddBox(column.object(), {60, 30});
    LayOut(column.object());
    EXPECT_EQ(UIRectangle::On(column.object()).size(), glm::vec2(200, 85));
    EXPECT_EQ(AreaOf(last), (Rect {{0, 0}, {200, 30}}));

    last.object().Destroy();
    LayOut(column.object());
    EXPECT_EQ(UIRectangle::On(column.object()).size(), glm::vec2(200, 45));

    column.object().Destroy(); // it is drawn once more
    LayOut(column.object());
    EXPECT_EQ(UIRectangle::On(column.object()).size(), glm::vec2(200, 45));
}

TEST_F(LayoutTest, AGridFillsItsRowsFromTheTopLeft) {
    GridLayout& grid = AddLayout<GridLayout>({250, 200});
    grid.cellSize = {100, 50};
    grid.spacing = {20, 10};
    std::vector<UIRectangle*> boxes;
    for (int i = 0; i < 3; ++i)
        boxes.push_back(&AddBox(grid.object(), {1, 1}));
    LayOut(grid.object());
    EXPECT_EQ(AreaOf(*boxes[1]), (Rect {{120, 150}, {220, 200}}));
    EXPECT_EQ(AreaOf(*boxes[2]), (Rect {{0, 90}, {100, 140}}));
    EXPECT_EQ(grid.PreferredSize(250), glm::vec2(220, 110));

    grid.columns = 1;
    EXPECT_EQ(grid.PreferredSize(250), glm::vec2(100, 170));
}

TEST_F(LayoutTest, AnAspectRatioIsKeptInEveryMode) {
    const struct {
        AspectMode mode;
        glm::vec2 size;
    } cases[] {
        {AspectMode::WidthControlsHeight, {100, 50}},
        {AspectMode::HeightControlsWidth, {80, 40}},
        {AspectMode::FitInParent, {300, 150}},
        {AspectMode::EnvelopeParent, {400, 200}},
    };
    for (const auto& [mode, size] : cases) {
        SceneObject& parent = AddLayout<LayoutElement>({300, 200}).object();
        UIRectangle& box = AddBox(parent, {100, 40});
        AspectRatioFitter& fitter = box.object().Add<AspectRatioFitter>();
        fitter.mode = mode;
        fitter.aspectRatio = 2;
        LayOut(parent);
        EXPECT_EQ(box.size(), size);
    }
}
