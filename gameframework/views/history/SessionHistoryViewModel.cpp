/*
 * Collects the sessions of a tile's games from the backend and publishes them through reactive
 * properties. The constructor starts FetchData without waiting, so users watch isLoadingList to
 * learn when the lists are there. FetchData asks for one game after the other, merges the rows by
 * time and keeps the best session across the games. Remove takes a session out again without
 * asking the backend.
 */
#include "gameframework/views/history/SessionHistoryViewModel.h"

#include "backend/DataOrNone.h"
#include "backend/ParseGraphQLManager.h"
#include "backend/generated/GetUserBestAndRecentSessions.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/tiles/GameTile.h"

#include <algorithm>

using HistorySession = SessionHistoryViewModel::Session;

// Missing scores become 0, and a session that does not say whether it has a video counts as having
// one.
HistorySession::Session(std::shared_ptr<ActivityBase> activity, const IGameSessionTileInfo& info, bool isBest)
    : activityBase(std::move(activity)),
      objectId(info.objectId),
      localId(info.localId),
      startAt(info.startAt),
      score(info.score.value_or(0)),
      battleLeftScore(info.battleLeftScore.value_or(0)),
      battleRightScore(info.battleRightScore.value_or(0)),
      isPersonalBest(isBest),
      hasVideo(info.hasVideo.value_or(true)) {}

int HistorySession::CompareScore(const IGameSessionTileInfo& other) const {
    if (!other.score || score == *other.score)
        return 0;
    return score > *other.score ? 1 : -1;
}

SessionHistoryViewModel::SessionHistoryViewModel(Ref<const GameTile> tile) : gameTile(tile) {
    Forget(FetchData());
}

Task<void> SessionHistoryViewModel::FetchData() {
    isLoadingList.Set(true);
    std::vector<SessionRef> rows;
    SessionRef best;
    // A copy, so the loop does not depend on the tile's own list while it waits.
    const std::vector<std::shared_ptr<ActivityBase>> games = gameTile.value()->games;
    for (const std::shared_ptr<ActivityBase>& game : games) {
        if (!game)
            continue;
        const std::string gameId(GameIdMethods::StringValue(game->id));
        const auto data =
            co_await DataOrNone(ParseGraphQLManager::instance().GetUserBestAndRecentSessions(gameId));
        // A game without an answer is left out; the others still show.
        if (!data)
            continue;
        const auto bestOnes = data->best.nodes();
        // Strictly less: at equal scores the earlier game of the tile keeps the record.
        if (!bestOnes.empty() && game->showBestRecord && bestOnes.front().hasVideo.value_or(true)
            && (!best || best->CompareScore(bestOnes.front()) < 0))
            best = std::make_shared<HistorySession>(game, bestOnes.front(), true);
        for (const IGameSessionTileInfo& session : data->recent.nodes())
            rows.push_back(std::make_shared<HistorySession>(game, session, false));
    }
    // Stable, so that sessions with the same start stay in the order of the games.
    std::stable_sort(rows.begin(), rows.end(), [](const SessionRef& a, const SessionRef& b) {
        return a->startAt.value_or(DateTime()) > b->startAt.value_or(DateTime());
    });
    // The view relies on this order: the best tile goes in front of the others, and both lists are
    // there when the loading ends.
    bestSession.Set(best);
    highlightSessions.Set(rows);
    isLoadingList.Set(false);
}

void SessionHistoryViewModel::Remove(const Session& session) {
    std::vector<SessionRef> left = highlightSessions.value();
    std::erase_if(left, [&](const SessionRef& other) { return other->localId == session.localId; });
    // Before the best one, so that the view can move the focus from a removed best tile to the
    // first tile of the new list.
    highlightSessions.Set(left);
    if (const SessionRef& best = bestSession.value(); best && best->localId == session.localId)
        bestSession.Set(nullptr);
}
