#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <string>

class GameSummaryViewSection;
class Label;
class OnOffState;
class SceneObject;
class Session;
class ShapeImage;

// The result of one player: a number, and what it is.
class GameSummaryViewTextContainer : public Component {
public:
    enum class Player { LeftPlayer, RightPlayer };

    // Set by the template
    Ref<Label> headerText; // may be missing
    Ref<Label> scoreText;
    Ref<Label> footerText;
    Ref<SceneObject> medal;         // beside the footer of a new best score, or of the winner; may be missing
    Ref<ShapeImage> medalGround;    // lies below both
    Ref<OnOffState> microphoneIcon; // may be missing
    Player player = Player::LeftPlayer;
    Ref<GameSummaryViewSection> parentSection;
    float countUpSeconds = 0; // until the score has come up to what it is
    bool groupsDigits = true; // "1,234"

    bool isLeft() const; // throws std::out_of_range for any other number
    bool IsTwoPlayerWinner(const Session& session) const;

    // A longer number gets more room.
    void SetOnePlayerScoreText(float score, bool shouldAdjustPosition);
    void SetTwoPlayerScoreText(float score);
    void SetOnePlayerFooterText(bool isHighScore);
    void SetTwoPlayerFooterText(const Session& session);
    void SetTwoPlayerFont(const Session& session);

private:
    std::string TextOf(float score) const;
    void ShowScore(float score);
    void ShowFooter(const std::string& text, bool hasMedal);
};
