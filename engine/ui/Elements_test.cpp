// Elements with a value.

#include "engine/render/Screen.h"
#include "engine/testing/InterfaceTest.h"
#include "engine/ui/interaction/ArrowNavigation.h"

using testing::ElementsAre;
using testing::IsEmpty;

class ElementsTest : public InterfaceTest {};

TEST_F(ElementsTest, AToggleTellsOfChangesUnlessSetSilently) {
    // Tap turns it on ("on"), Set(true) changes nothing, SetSilently(false) turns it off unheard,
    // Set(true) gives the second "on" and the last tap "off".
    Toggle& toggle = AddToggle(
        screen, {.label = "Sound", .onChange = [&](bool isOn) { log.push_back(isOn ? "on" : "off"); }});
    input.Tap(toggle.object());
    toggle.Set(true);
    toggle.SetSilently(false);
    toggle.Set(true);
    input.Tap(toggle.object());
    EXPECT_THAT(TakeLog(), ElementsAre("on", "on", "off"));
    EXPECT_FALSE(toggle.shownWhenOn->IsActive());
    EXPECT_TRUE(toggle.shownWhenOff->IsActive());
}

TEST_F(ElementsTest, ASliderFollowsFingerAndArrowsWithinItsRange) {
    ActiveScene().Add<ArrowNavigation>();
    std::vector<float> values;
    Slider& slider = AddSlider(
        screen, {.min = 1, .max = 5, .value = 3, .hasWholeNumbers = true, .onChange = [&](float value) {
                     values.push_back(value);
                 }});
    // The slider needs a laid-out rectangle before its centre can be read.
    world.Step(0.02f);
    const glm::vec2 middle = slider.rectangle().screenCenter();
    // The finger ends far beyond the right end, so the value passes 4 and stops at max, 5. The
    // left arrow then takes one whole step back to 4, and Set(-7) is held at min, 1, which is 0
    // when normalized.
    input.Drag(middle, middle + glm::vec2(1000, 0));
    EXPECT_EQ(slider.value(), 5);
    input.Tap(Key::Left);
    slider.Set(-7);
    EXPECT_THAT(values, ElementsAre(4, 5, 4, 1));
    EXPECT_EQ(slider.normalizedValue(), 0);
}

TEST_F(ElementsTest, ADropDownOffersItsOptions) {
    std::vector<int> chosen;
    DropDown& dropDown = AddDropDown(screen,
        {.options = {"7 days", "14 days", "30 days"},
            .onChange = [&](int value) { chosen.push_back(value); }});
    input.Tap(dropDown.object());
    input.Tap(*screen.object().FindNamed("30 days"));
    EXPECT_FALSE(dropDown.IsOpen());
    EXPECT_EQ(dropDown.label->text(), "30 days");
    // The tap gave index 2. The first Set(1) is reported as well, the second changes nothing and
    // is not, which leaves 2, 1.
    dropDown.Set(1); // from code is a choice, too
    dropDown.Set(1);
    EXPECT_THAT(chosen, ElementsAre(2, 1));

    input.Tap(dropDown.object());
    // A tap away from the open list closes it.
    input.Tap({5, 5});
    EXPECT_FALSE(dropDown.IsOpen());
    // Without options there is nothing to open, so the tap leaves it closed.
    dropDown.SetOptions({});
    input.Tap(dropDown.object());
    EXPECT_FALSE(dropDown.IsOpen());
}

TEST_F(ElementsTest, ATableSortsItsRowsAndKnowsTheirElements) {
    std::vector<int> scores {30, 9, 200, 40};
    TableView& table = AddTable(screen,
        {.columns = {{.title = "Score",
                         .text = [&](int element) { return std::to_string(scores[std::size_t(element)]); },
                         .isBefore = [&](int a,
                                         int b) { return scores[std::size_t(a)] < scores[std::size_t(b)]; }},
             {.title = "Video",
                 .fill = [&](SceneObject& cell,
                             int element) { AddNotedButton(cell, "play " + std::to_string(element)); }}},
            .elementCount = [&] { return int(scores.size()); }});
    std::vector<int> selected;
    table.rowSelected.Subscribe(table, [&](int row) { selected.push_back(table.ElementAt(row)); });
    world.Step(0.02f);
    world.Step(0.02f);

    const auto tapRow = [&](int row) {
        // Rows are 60 high, so row 0 is hit 30 below the list's upper edge. The point is far to
        // the left, to fall on the score and not on the button in the second column.
        input.Tap(table.list->rectangle().screenCenter() * glm::vec2(0.2f, 0)
            + glm::vec2(0, table.list->rectangle().worldCorners()[1].y - 60 * (float(row) + 0.5f)));
    };
    tapRow(0);
    // The first tap on the title sorts upwards: 9, 30, 40, 200, which are elements 1, 0, 3, 2. So
    // row 0 is element 1, and element 2 is in row 3. The second tap turns the order round and
    // brings element 2 to row 0.
    input.Tap(*table.header->FindNamed("Score"));
    tapRow(0);
    EXPECT_EQ(table.selectedRow(), 0);
    EXPECT_EQ(table.RowOf(2), 3);
    input.Tap(*table.header->FindNamed("Score"));
    tapRow(0);
    EXPECT_THAT(selected, ElementsAre(0, 1, 2));
    input.Tap(*table.list->object().FindNamed("play 1"));
    EXPECT_THAT(TakeLog(), ElementsAre("play 1"));

    scores.assign(1000, 7);
    table.UpdateContent();
    world.Step(0.02f);
    EXPECT_LT(table.list->content->object().children().size(), 25u); // only what can be seen
    // Scrolls to row 990 of 1000, so that the last rows have to be filled. All scores are equal
    // now, so the sort has to leave element 999 near the end for it to be found there.
    table.list->content->SetAnchoredPosition({0, 990 * 60});
    world.Step(0.02f);
    world.Step(0.02f);
    EXPECT_TRUE(table.list->object().FindNamed("play 999"));
}

TEST_F(InterfaceTest, AScreenFitsBothWaysAndALongPillWraps) {
    const std::string sentence = "Stand back until the camera sees you from head to toe";
    const Pill longPill = AddPill(screen, {.text = sentence, .height = 100, .wrapWidth = 300});
    const Pill shortPill = AddPill(screen, {.text = "Go", .height = 100, .wrapWidth = 300});
    const glm::ivec2 sizeBefore = Screen::Current().size();
    // The smaller of the two scales counts. 800x600 gives min(800/1920, 600/1080) = 0.417, so the
    // canvas is 1920x1440 units; 1200x400 gives min(0.625, 0.370), so it is 3240x1080.
    for (const auto& [pixels, units] : {std::pair(glm::ivec2(800, 600), glm::vec2(1920, 1440)),
             std::pair(glm::ivec2(1200, 400), glm::vec2(3240, 1080))}) {
        Screen::Current().SetSize(pixels);
        world.Step(0.1f);
        EXPECT_LT(glm::distance(screen.rectangle().size(), units), 0.1f);
    }
    Screen::Current().SetSize(sizeBefore);
    // The text wraps at 300, with the inside added on both sides and 1 for rounding. The height of
    // 100 is a minimum: "Go" keeps it, while the long text makes its pill higher than the text
    // itself.
    EXPECT_LE(longPill.surface->rectangle().size().x, 300 + 2 * Look::badgeInside + 1);
    EXPECT_GT(longPill.surface->rectangle().size().y, longPill.label->block().size().y);
    EXPECT_GT(longPill.label->block().size().y, 100);
    EXPECT_EQ(shortPill.surface->rectangle().size().y, 100);
}
