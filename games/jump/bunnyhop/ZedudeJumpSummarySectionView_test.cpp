/*
 * Shows a summary section for a session with known numbers and compares its stars, its texts and
 * the buttons that keys can reach.
 */
#include "games/jump/bunnyhop/ZedudeJumpSummarySectionView.h"

#include "gameframework/testing/TestSummary.h"
#include "games/jump/bunnyhop/stars/StarsController.h"

struct BunnyHopSummary : TestSummary {
    BunnyHopSummary() : TestSummary(BunnyHop::ZedudeJumpSummarySectionView::AddTo) {}
};

TEST_F(BunnyHopSummary, ShowsWhatWasReachedInALevel) {
    session->stars = 2.5f;
    // The fraction checks that the time is cut and not rounded, which would give 01:16.
    session->duration = 75.9f;
    session->fruits = 12;
    Show(GameSummaryType::ZedudeJumpSummary);
    const auto& section = *view.object().FindInChildren<BunnyHop::ZedudeJumpSummarySectionView>();
    EXPECT_EQ(section.stars->numberOfStars.value(), 2.5f);
    EXPECT_EQ(section.timeText->text(), "Time: 01:15");
    EXPECT_EQ(section.fruitText->text(), "Fruit: 12");
    EXPECT_EQ(ButtonsReachedByKeys(), "Replay, Share, Save video, Thumbnail, close");
}
