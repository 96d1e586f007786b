/*
 * Writes the stars, time and fruit of a session into the section's labels.
 */
#include "gameframework/ingame/summary/ZedudeJumpSummarySectionView.h"

#include "engine/text/NumberText.h"
#include "engine/ui/Label.h"
#include "foundation/session/Session.h"

#include <fmt/format.h>

void BunnyHop::ZedudeJumpSummarySectionView::UpdateTextsBySession(const Session& session) {
    // Drops fractions: 75.9 seconds show as 01:15. Minutes do not turn into hours, so 3600 gives
    // 60:00.
    const int seconds = int(session.duration);
    starsText->SetText(ShortText(session.stars));
    timeText->SetText(fmt::format("Time: {:02}:{:02}", seconds / 60, seconds % 60));
    fruitText->SetText(fmt::format("Fruit: {}", session.fruits));
}
