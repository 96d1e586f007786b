#pragma once

#include "gameframework/ingame/summary/GameSummaryViewSection.h"

class Label;

// Says who flew longest.
class FlappyJumpSummaryViewSection : public GameSummaryViewSection {
public:
    // Set by the template
    Ref<SceneObject> winnerSection; // shown if somebody has won
    Ref<UIImage> winnerImage;
    Ref<Label> winnerCaption; // of several players; may be missing
    Ref<Label> winnerText;

    static void AddTo(GameSummaryView& view); // for GameSummaryView::StandardTemplate

    void ShowResult(GameSummaryView& view, const Session& session) override;
    void ShowWinner(const Session& session);
    void SetWinnerSurvivalTime(float seconds);
};
