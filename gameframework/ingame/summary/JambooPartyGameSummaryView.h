#pragma once

#include "foundation/ui/View.h"

class GameSummaryViewModel;

// What the party shows after a game, in place of the usual summary.
class JambooPartyGameSummaryView : public View {
public:
    virtual void SetModel(std::shared_ptr<GameSummaryViewModel> model) = 0;
};
