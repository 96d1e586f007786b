/*
 * Ties the landing view of one game to its model. Values flow in through the three subscriptions
 * that SetModel makes, and taps flow out through the model's brokers. SetModel must run before a
 * button is pressed, because the handlers reach straight into the model.
 */
#include "gameframework/views/landing/GameDetailsView.h"

#include "engine/ui/Elements.h"
#include "foundation/analytics/GameEvents.h"
#include "foundation/catalogue/ActivityBase.h"
#include "gameframework/views/GameBackground.h"
#include "gameframework/views/GameTitle.h"
#include "gameframework/views/PlayButtonLarge.h"
#include "gameframework/views/landing/GameDetailsViewModel.h"

void GameDetailsView::SetModel(std::shared_ptr<GameDetailsViewModel> model) {
    model_ = std::move(model);
    model_->activityBase.Subscribe(
        *this, [this](const std::shared_ptr<ActivityBase>& game) { UpdateViewWithNewGameBase(*game); });
    model_->highScoreString.Subscribe(
        *this, [this](const std::string& score) { UpdateViewWithHighScore(score); });
    model_->isHighlightsButtonVisible.Subscribe(
        *this, [this](bool isVisible) { UpdateHighlighsButtonVisibility(isVisible); });
}

void GameDetailsView::OnEnabled() {
    // The exchange clears the flag as it reads it, so one new high score causes one fetch, however
    // often the view is enabled afterwards. A view enabled before SetModel fetches nothing.
    if (model_ && std::exchange(model_->updateOnEnable, false))
        Forget(model_->FetchData());
}

void GameDetailsView::OnHelpPressed() { model_->onTapHelp.Publish(); }
void GameDetailsView::OnPlayPressed() { model_->onTapPlay.Publish(); }
void GameDetailsView::OnClosePressed() { model_->onTapClose.Publish(); }
void GameDetailsView::OnHighlightsPressed() { model_->onTapHighlight.Publish(); }

void GameDetailsView::UpdateViewWithNewGameBase(const ActivityBase& game) {
    backgroundImage->Show(game);
    titleImage->Show(game);
    playButton->UpdateButtonStyle(game, true, true);
    Analytics::VisitGame(game);
}

void GameDetailsView::UpdateViewWithHighScore(const std::string& scoreString) {
    // An empty string stands for no score and drops the caption too; "12" becomes "High Score:
    // 12".
    highScoreLabel->SetText(scoreString.empty() ? "" : "High Score: " + scoreString);
}

void GameDetailsView::UpdateHighlighsButtonVisibility(bool isVisible) {
    if (highlightsButton)
        highlightsButton->object().SetActive(isVisible);
}
