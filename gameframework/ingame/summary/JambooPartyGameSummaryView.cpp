/*
 * Passes a model on to the party's view: the game is kept in activity, and the session goes to the
 * derived class's SetScore.
 */
#include "gameframework/ingame/summary/JambooPartyGameSummaryView.h"

#include "foundation/catalogue/ActivityBase.h"
#include "foundation/session/Session.h"
#include "gameframework/ingame/summary/GameSummaryViewModel.h"

void JambooPartyGameSummaryView::SetModel(std::shared_ptr<GameSummaryViewModel> model) {
    model_ = std::move(model);
    model_->game.Subscribe(*this, [this](const std::shared_ptr<ActivityBase>& game) { activity = game; });
    model_->session.Subscribe(*this, [this](const std::shared_ptr<Session>& session) {
        // Without a session SetScore is not called.
        if (session)
            SetScore(*session);
    });
}
