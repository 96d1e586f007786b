#pragma once

#include "foundation/ui/View.h"

#include <memory>

class ActivityBase;
class GameSummaryViewModel;
class Session;

// What the party shows after a game, in place of the usual summary.
class JambooPartyGameSummaryView : public View {
public:
    virtual void SetModel(std::shared_ptr<GameSummaryViewModel> model);
    const std::shared_ptr<GameSummaryViewModel>& model() const { return model_; }

    std::shared_ptr<ActivityBase> activity; // of the model

    virtual void SetScore(const Session& session) = 0;

private:
    std::shared_ptr<GameSummaryViewModel> model_;
};
