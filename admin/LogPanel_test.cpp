/*
 * Checks that the labels of a log panel, read from the top down, give the whole log again,
 * whichever end it grows at and also after it was replaced.
 */
#include "admin/LogPanel.h"

#include "engine/testing/InterfaceTest.h"

class LogPanelTest : public InterfaceTest {
protected:
    // All that can be scrolled to, from the top down.
    std::string ShownBy(LogPanel& panel, const std::string& log) {
        panel.Show(log);
        world.Step(0);
        std::string text;
        // AddPart drops one line break at the end of each part, so one is put back for each label.
        for (const Ref<Label>& label : panel.object().FindAllInChildren<Label>())
            text += label->text() + "\n";
        return text;
    }
};

TEST_F(LogPanelTest, ShowsAllOfALogThatGrowsAtEitherEnd) {
    Canvas& screen = AddScreen(ActiveScene());
    LogPanel& downward = LogPanel::AddTo(screen, LogPanel::Newest::Last, Stretched());
    LogPanel& upward = LogPanel::AddTo(screen, LogPanel::Newest::First, Stretched());
    const std::string longLine(10'000, 'x');
    EXPECT_EQ(ShownBy(downward, longLine + "\n"), longLine + "\n");
    EXPECT_EQ(ShownBy(downward, longLine + "\nnew\n"), longLine + "\nnew\n");
    // Only the last of the two line breaks is dropped. The other one stays in the label as an
    // empty line.
    EXPECT_EQ(ShownBy(upward, longLine + "\n\n"), longLine + "\n\n");
    EXPECT_EQ(ShownBy(upward, "new\n\n" + longLine + "\n\n"), "new\n\n" + longLine + "\n\n");
    // This does not end with the log shown before, so the old labels have to go.
    EXPECT_EQ(ShownBy(upward, "other\n"), "other\n");
}
