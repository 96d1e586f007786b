#pragma once

#include "gameframework/views/landing/GameTileDetailsView.h"

// A landing view for several games: each play button says the best score of its own game.
class DribbleGameTileDetailsView : public GameTileDetailsView {
public:
    static Template<GameTileDetailsView> StandardTemplate();

    void UpdateViewWithHighScoreByGame(const std::map<std::string, double>& scoreByGame);

protected:
    void SetupBindingToHighlights() override;
};
