/*
 * Fetches the player's statistics for one game on construction, and turns them into a score text
 * and a flag for the highlights button.
 */
#include "gameframework/views/landing/GameDetailsViewModel.h"

#include "foundation/catalogue/ActivityBase.h"
#include "gameframework/views/ScoreText.h"
#include "gameframework/views/landing/GameStatistics.h"

GameDetailsViewModel::GameDetailsViewModel(std::shared_ptr<ActivityBase> activity)
    : activityBase(std::move(activity)) {
    Forget(FetchData());
    onHighScore.Subscribe(*this, [this](const std::shared_ptr<Session>&) { updateOnEnable = true; });
}

Task<void> GameDetailsViewModel::FetchData() {
    const std::shared_ptr<ActivityBase> game = activityBase.value();
    // The local shared_ptr keeps this activity alive through the wait, even if activityBase
    // changes meanwhile.
    const GameStatistics statistics = co_await FetchGameStatistics(game->id);
    // A score that is missing, or that the game does not show, gives an empty text.
    const bool showsBest = statistics.bestScore && game->showBestRecord;
    highScoreString.Set(showsBest ? ScoreText(*statistics.bestScore, game->isTimeBasedScore) : "");
    isHighlightsButtonVisible.Set(statistics.sessions > 0);
}
