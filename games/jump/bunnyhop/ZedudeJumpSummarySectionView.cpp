/*
 * Builds a summary section with stars, time and fruit and fills it from a session. AddTo creates
 * the objects and stores the references through which ShowResult and UpdateTextsBySession write
 * later, so it has to come first.
 */
#include "games/jump/bunnyhop/ZedudeJumpSummarySectionView.h"

#include "engine/ui/Label.h"
#include "foundation/session/Session.h"
#include "gameframework/ingame/summary/GameSummaryTemplate.h"
#include "games/jump/bunnyhop/stars/StarsController.h"

#include <fmt/format.h>

void BunnyHop::ZedudeJumpSummarySectionView::UpdateTextsBySession(const Session& session) {
    // The cast drops the fraction, so 75.9 becomes 75 and reads 01:15. There are no hours: 3600
    // seconds read 60:00.
    const int seconds = int(session.duration);
    stars->numberOfStars.Set(session.stars);
    timeText->SetText(fmt::format("Time: {:02}:{:02}", seconds / 60, seconds % 60));
    fruitText->SetText(fmt::format("Fruit: {}", session.fruits));
}

void BunnyHop::ZedudeJumpSummarySectionView::ShowResult(GameSummaryView&, const Session& session) {
    winnerSection->SetActive(true);
    UpdateTextsBySession(session);
}

void BunnyHop::ZedudeJumpSummarySectionView::AddTo(GameSummaryView& view) {
    using namespace GameSummaryTemplate;
    auto& section = AddSection<ZedudeJumpSummarySectionView>(view, "ZedudeJump", aboveTheScore);
    LineLayout& result = AddColumn(section, {.place = Center({scoreMiddle, 20}), .name = "Result"});
    section.winnerSection = result.object();
    section.stars = AddStars(result, {.size = 200});
    section.timeText = AddLabel(result, {.text = "", .size = Look::headingText, .name = "Time"});
    section.fruitText = AddLabel(result, {.text = "", .size = Look::headingText, .name = "Fruit"});
    section.thumbnail = AddThumbnail(view, section, besideTheScore);
    // The view gets the section last, when the references above are set.
    view.zedudeJumpSummaryViewSection = section;
}
