/*
 * Shows the same summary three times with a changed session, so the later calls must also undo
 * what the earlier ones left on view.
 */
#include "games/jump/starbloop/FlappyJumpSummaryViewSection.h"

#include "gameframework/testing/TestSummary.h"

struct StarbloopSummary : TestSummary {
    StarbloopSummary() : TestSummary(FlappyJumpSummaryViewSection::AddTo) {}
};

TEST_F(StarbloopSummary, ShowsWhoFlewLongest) {
    const auto section = view.object().FindInChildren<FlappyJumpSummaryViewSection>();
    session->winnerIndex = -1;
    Show(GameSummaryType::FlappyJumpSummary);
    EXPECT_FALSE(section->winnerSection->IsActive());

    session->winnerIndex = 1;
    session->winnerSurvivalTime = 83;
    session->numberOfPlayers = 1;
    Show(GameSummaryType::FlappyJumpSummary);
    EXPECT_TRUE(section->winnerSection->IsActive());
    EXPECT_EQ(section->winnerText->text(), "01:23");
    EXPECT_TRUE(view.confetti->IsActive());
    EXPECT_FALSE(section->winnerCaption->object().IsActive()); // who flies alone beats nobody
    EXPECT_EQ(ButtonsReachedByKeys(), "Replay, Share, Save video, Thumbnail, close");

    // 3 s lies below the limit in ShowResult, so the confetti must be off again although
    // winnerIndex still names a winner.
    session->winnerSurvivalTime = 3; // before any gate
    Show(GameSummaryType::FlappyJumpSummary);
    EXPECT_FALSE(view.confetti->IsActive());
}
