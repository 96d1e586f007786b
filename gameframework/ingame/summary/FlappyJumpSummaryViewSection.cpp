/*
 * Fills the section with the winner's picture and time, or hides it when nobody has won.
 */
#include "gameframework/ingame/summary/FlappyJumpSummaryViewSection.h"

#include "engine/text/TimeText.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIImage.h"
#include "foundation/session/Session.h"

void FlappyJumpSummaryViewSection::ShowWinner(const Session& session) {
    const bool hasWinner = session.winnerIndex != -1;
    winnerSection->SetActive(hasWinner);
    // Leaves before the name is asked for, so -1 is never passed as a player.
    if (!hasWinner)
        return;
    if (characterName)
        winnerImage->picture =
            Picture("FlappyJump/summary-character-" + characterName(session.winnerIndex) + "@6x");
    SetWinnerSurvivalTime(session.winnerSurvivalTime);
}

void FlappyJumpSummaryViewSection::SetWinnerSurvivalTime(float seconds) {
    // 12.5 s become 12500 ms.
    winnerText->SetText(MinutesText(std::chrono::milliseconds(std::int64_t(seconds * 1000))));
}
