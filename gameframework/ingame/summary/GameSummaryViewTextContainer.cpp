/*
 * Puts one player's result into its labels: the score as text, counted up from 0 if wanted, and a
 * footer that tells a record or a win from a plain score. The setters for one and for two players
 * share ShowScore and ShowFooter. For two players, IsTwoPlayerWinner decides both the footer and
 * the font, so these agree as long as they are given the same session.
 */
#include "gameframework/ingame/summary/GameSummaryViewTextContainer.h"

#include "engine/motion/Tween.h"
#include "engine/text/Localization.h"
#include "engine/text/NumberText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Look.h"
#include "engine/ui/ShapeImage.h"
#include "engine/ui/UIRectangle.h"
#include "foundation/session/Session.h"
#include "foundation/text/TableNameMethods.h"
#include "gameframework/ingame/summary/GameSummaryViewSection.h"

#include <stdexcept>

using TableNameMethods::LocalizedString;

bool GameSummaryViewTextContainer::isLeft() const {
    if (player != Player::LeftPlayer && player != Player::RightPlayer)
        throw std::out_of_range("player");
    return player == Player::LeftPlayer;
}

bool GameSummaryViewTextContainer::IsTwoPlayerWinner(const Session& session) const {
    // The comparison is strict both ways, so a tie such as 10 to 10 has no winner.
    return isLeft() ? session.leftPlayerScore > session.rightPlayerScore
                    : session.rightPlayerScore > session.leftPlayerScore;
}

// ---- The score ---------------------------------------------------------------------------------------

std::string GameSummaryViewTextContainer::TextOf(float score) const {
    if (std::fmod(score, 1.0f) > 0)
        return ShortText(score);
    return groupsDigits ? GroupedText(std::int64_t(score)) : std::to_string(std::int64_t(score));
}

void GameSummaryViewTextContainer::SetOnePlayerScoreText(float score, bool shouldAdjustPosition) {
    ShowScore(score);
    if (!shouldAdjustPosition)
        return;
    // Counts the characters of the finished text, with sign, point and separators: "-3" has 2 and
    // gets 152, "1,234" has 5 and gets 192.
    const std::size_t length = TextOf(score).size();
    UIRectangle& room = UIRectangle::On(object());
    transform().SetLocalPosition({length == 1 ? -32 : -16, transform().localPosition().y, 0});
    room.SetSize(Axis::Horizontal, length == 1 ? 120 : length < 4 ? 152 : 192);
}

void GameSummaryViewTextContainer::SetTwoPlayerScoreText(float score) { ShowScore(score); }

void GameSummaryViewTextContainer::ShowScore(float score) {
    scoreText->SetText(TextOf(score));
    // A score below 1 has no whole steps to count through, so it stays as just set.
    if (countUpSeconds <= 0 || score < 1)
        return;
    // The count starts at 0 whatever the label shows. On the way it is rounded down, but the last
    // step sets the score itself: 12.5 runs through whole numbers and ends as "12.5".
    const auto counted = PropertyOf(
        *this, [] { return 0.0f; },
        [this, score](float way) { scoreText->SetText(TextOf(way < 1 ? std::floor(score * way) : score)); });
    Animate(counted, 1, {.seconds = countUpSeconds, .easing = Easing::OutCubic, .clock = Clock::Unscaled});
}

// ---- What it is --------------------------------------------------------------------------------------

void GameSummaryViewTextContainer::ShowFooter(const std::string& text, bool hasMedal) {
    footerText->SetText(text);
    // Without a medal the footer keeps its colour, and medalGround is not touched; with one,
    // medalGround must be set too.
    if (!medal)
        return;
    medal->SetActive(hasMedal);
    medalGround->color = hasMedal ? Look::record : transparent;
    footerText->color = hasMedal ? white : scoreText->color;
}

void GameSummaryViewTextContainer::SetOnePlayerFooterText(bool isHighScore) {
    ShowFooter(LocalizedString(isHighScore ? SummaryKeys::NewHighScore : SummaryKeys::Score), isHighScore);
}

void GameSummaryViewTextContainer::SetTwoPlayerFooterText(const Session& session) {
    const bool isWinner = IsTwoPlayerWinner(session);
    ShowFooter(LocalizedString(isWinner ? SummaryKeys::Winner : SummaryKeys::Score), isWinner);
}

void GameSummaryViewTextContainer::SetTwoPlayerFont(const Session& session) {
    const LocalizationFontSettings& fonts =
        IsTwoPlayerWinner(session) ? parentSection->winnerFont : parentSection->normalFont;
    const FontAsset font = TableNameMethods::GetLocaleTMPFont(Texts().locale.value(), fonts);
    for (const Ref<Label>& label : {headerText, scoreText, footerText})
        if (label)
            label->style.face = font;
}
