/*
 * Fills the summary's part about the winner: the flyer's picture, a caption and the time flown.
 * AddTo builds the column and stores its elements in the section, and the other methods rely on
 * them. ShowResult decides on the celebration and passes the session on to ShowWinner, which hides
 * the column if winnerIndex is -1.
 */
#include "games/jump/starbloop/FlappyJumpSummaryViewSection.h"

#include "engine/text/LocalizedString.h"
#include "engine/text/TimeText.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIImage.h"
#include "foundation/session/Session.h"
#include "gameframework/ingame/summary/GameSummaryTemplate.h"
#include "games/jump/starbloop/Bird.h"

void FlappyJumpSummaryViewSection::ShowWinner(const Session& session) {
    const bool hasWinner = session.winnerIndex != -1;
    winnerSection->SetActive(hasWinner);
    // The index -1 must not get to GetCharacter. Picture and time keep their former values, hidden
    // with the column.
    if (!hasWinner)
        return;
    winnerImage->picture =
        FlappyJump::CharacterExtension::GetPicture(FlappyJump::Bird::GetCharacter(session.winnerIndex));
    if (winnerCaption)
        winnerCaption->object().SetActive(session.numberOfPlayers > 1);
    SetWinnerSurvivalTime(session.winnerSurvivalTime);
}

void FlappyJumpSummaryViewSection::SetWinnerSurvivalTime(float seconds) {
    // Fractions of a millisecond are cut off; 83 s become 83000 ms and read "01:23".
    winnerText->SetText(MinutesText(std::chrono::milliseconds(std::int64_t(seconds * 1000))));
}

void FlappyJumpSummaryViewSection::ShowResult(GameSummaryView& view, const Session& session) {
    // Depends on the flight: the first gate is made after 4 s at x = 2 and at 0.6 a second needs
    // 3.3 s to the birds around 0, so it is there at about 7.3 s. Other values in LevelController
    // call for another limit here.
    constexpr float firstGateSeconds = 7.9f; // who crashes before it is passed has won nothing
    view.Celebrate(session.winnerSurvivalTime > firstGateSeconds, "winner");
    ShowWinner(session);
}

void FlappyJumpSummaryViewSection::AddTo(GameSummaryView& view) {
    using namespace GameSummaryTemplate;
    auto& section = AddSection<FlappyJumpSummaryViewSection>(view, "FlappyJump", aboveTheScore);
    LineLayout& winner =
        AddColumn(section, {.spacing = 8, .place = Center({scoreMiddle, 20}), .name = "Winner"});
    section.winnerSection = winner.object();
    section.winnerImage =
        AddPicture(winner, {.picture = Picture("icons/trophy"), .place = Center({}, glm::vec2(320))});
    section.winnerCaption =
        AddLabel(winner, {.text = Localized("summary_winner"), .size = Look::headingText});
    section.winnerText = AddLabel(winner, {.text = "", .size = Look::scoreText, .name = "Time"});
    section.thumbnail = AddThumbnail(view, section, besideTheScore);
    view.flappyJumpSummaryViewSection = section;
}
