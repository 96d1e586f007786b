/*
 * Gathers what the landing view shows about the player: best scores, whether there are videos to
 * watch, and which notify-me action applies. FetchData asks for the statistics of one game after
 * another and publishes the results only when all answers are in, so a failure on the way leaves
 * the properties untouched. A new high score does not fetch at once; it sets updateOnEnable, which
 * the view consumes when it is next enabled.
 */
#include "gameframework/views/landing/GameTileDetailsViewModel.h"

#include "backend/ParseGraphQLManager.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "foundation/tiles/GameFlexiblePlayerNumberSelectorViewModel.h"
#include "foundation/tiles/GameTile.h"
#include "gameframework/views/ScoreText.h"
#include "gameframework/views/landing/GameStatistics.h"

using Action = GameTileDetailsViewModel::NotifyMePressedAction;

std::string_view NotifyMePressedActionExtensions::AnalyticsString(Action action) {
    switch (action) {
    case Action::ShowNativePushPermissionAlert:
        return "request_native_push_alert";
    case Action::ShowSettingsRedirectAlert:
        return "settings_redirect";
    case Action::ShowCollectEmailAlert:
        return "collect_email";
    case Action::ShowAllSetAlert:
        return "all_set";
    }
    return "unknown";
}

GameTileDetailsViewModel::GameTileDetailsViewModel(Ref<const GameTile> tile)
    : gameTile(tile), notifyMePressedAction(GetNotifyMePressedAction()) {
    // A tile that hides the highlights button gets no scores here either. Its first fetch comes
    // when a new high score has set updateOnEnable and the view is enabled.
    if (!tile->hideHighlightButton)
        Forget(FetchData());
    onHighScore.Subscribe(*this, [this](const std::shared_ptr<Session>&) { updateOnEnable = true; });
}

Action GameTileDetailsViewModel::GetNotifyMePressedAction() {
    return IsEmailCollected() ? Action::ShowAllSetAlert : Action::ShowCollectEmailAlert;
}

bool GameTileDetailsViewModel::IsEmailCollected() {
    const std::shared_ptr<ParseCurrentUser>& user = ParseGraphQLManager::instance().currentUser().value();
    // A missing user, a missing address and an empty one all count as not collected.
    return user && !user->contactEmail.value_or("").empty();
}

Task<void> GameTileDetailsViewModel::FetchData() {
    // The tile and its games are held locally because the loop below suspends, and gameTile may
    // have changed by the time it resumes.
    const Ref<const GameTile> tile = gameTile.value();
    std::optional<double> best;
    std::map<std::string, double> bestByGame;
    bool hasAnySession = false;
    const std::vector<std::shared_ptr<ActivityBase>> games = tile->games;
    for (const std::shared_ptr<ActivityBase>& game : games) {
        const GameStatistics statistics = co_await FetchGameStatistics(game->id);
        if (statistics.bestScore && game->showBestRecord) {
            // With 120 from one game and 130.5 from the next, best ends at 130.5. A game with
            // showBestRecord off adds no score, but its sessions still count for the highlights
            // below.
            best = std::max(*statistics.bestScore, best.value_or(0));
            bestByGame[std::string(GameIdMethods::StringValue(game->id))] = *statistics.bestScore;
        }
        hasAnySession |= statistics.sessionsWithVideo > 0;
    }
    isHighlightsButtonVisible.Set(hasAnySession && !tile->hideHighlightButton);
    // The optional tells no score from a score of 0, which is shown as "0". Without any score the
    // earlier text stays, while the map below is replaced even by an empty one.
    if (best)
        highScoreString.Set(ScoreText(*best, tile->primaryGame()->isTimeBasedScore));
    highScoreStringByGame.Set(bestByGame);
}

static void RememberNumberOfPlayers(GameId game, int number) {
    // The setting is stored as one map for all games, so it is read whole and written back whole
    // to keep the other entries.
    std::map<GameId, int> numbers = PlayerPrefsStore::flexiblePlayerSettings();
    numbers[game] = number;
    PlayerPrefsStore::SetFlexiblePlayerSettings(numbers);
}

std::shared_ptr<GameFlexiblePlayerNumberSelectorViewModel>
GameTileDetailsViewModel::GetFlexiblePlayerNumberSelectorViewModel(const CancellationToken& cancellation) {
    const GameTile& tile = *gameTile.value();
    if (!tile.flexibleNumberOfPlayers || tile.games.empty())
        return nullptr;
    const std::shared_ptr<ActivityBase> game = tile.primaryGame();
    const std::map<GameId, int> chosen = PlayerPrefsStore::flexiblePlayerSettings();
    // A stored choice wins over the tile's preference even if it is 0. Anything below 1 is then
    // passed on as no preference: a stored 0 with a tile preference of 1 gives nullopt, not 1.
    const int preferred = chosen.contains(game->id) ? chosen.at(game->id) : tile.preferredNumberOfPlayers;
    const auto selector = std::make_shared<GameFlexiblePlayerNumberSelectorViewModel>(tile.minNumberOfPlayers,
        tile.maxNumberOfPlayers, game->playButtonTextColor, game->playButtonColor,
        preferred >= 1 ? std::optional(preferred) : std::nullopt);
    selector->numberOfPlayers.Subscribe(
        cancellation, [id = game->id](int number) { RememberNumberOfPlayers(id, number); });
    // The broker is captured by value, yet listeners that subscribe to onTapPlay later are still
    // reached. The number is ignored here because the subscription above already stores it.
    selector->playDidPressed.Subscribe(
        cancellation, [game, tapped = onTapPlay](int) mutable { tapped.Publish(game); });
    return selector;
}
