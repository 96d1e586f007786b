#pragma once

#include "gameframework/ingame/summary/GameSummaryViewSection.h"

#include <functional>
#include <string>

class Label;

// Who flew longest.
class FlappyJumpSummaryViewSection : public GameSummaryViewSection {
public:
    // Set by the template
    Ref<SceneObject> winnerSection; // shown if somebody has won
    Ref<UIImage> winnerImage;
    Ref<Label> winnerText;
    // Of a player's character, as in its pictures. Without it the winner's picture stays as it is.
    std::function<std::string(int playerIndex)> characterName;

    static void AddTo(GameSummaryView& view); // for GameSummaryView::StandardTemplate

    void ShowResult(GameSummaryView& view, const Session& session) override;
    void ShowWinner(const Session& session);
    void SetWinnerSurvivalTime(float seconds);
};
