#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

class GameSummaryViewSection;
class GroupOpacity;
class Label;
class OnOffState;
class Session;

// The result of one player: a number, and what it is.
class GameSummaryViewTextContainer : public Component {
public:
    enum class Player { LeftPlayer, RightPlayer };

    // Set by the template
    Ref<Label> headerText; // may be missing
    Ref<Label> scoreText;
    Ref<Label> footerText;
    Ref<OnOffState> microphoneIcon; // may be missing
    Player player = Player::LeftPlayer;
    Ref<GameSummaryViewSection> parentSection;
    Ref<GroupOpacity> canvasGroup;

    bool isLeft() const; // throws std::out_of_range for any other number
    bool IsTwoPlayerWinner(const Session& session) const;

    void SetOnePlayerScoreText(float score, bool shouldAdjustPosition);
    void SetTwoPlayerScoreText(float score);
    void SetOnePlayerFooterText(bool isHighScore);
    void SetTwoPlayerFooterText(const Session& session);
    void SetTwoPlayerFont(const Session& session);
};
