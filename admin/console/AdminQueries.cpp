/*
 * Runs the queries of the admin console and puts their answers into its tables. A query checks
 * that its table exists and what it needs of the inputs, waits for the staff backend, and hands
 * its rows to Show, which fills the table and connects the video buttons. Inputs are copied before
 * the first co_await, because the user can change them while a query waits. Several queries share
 * a table, so the rows of one replace those of another.
 */
#include "admin/console/AdminQueries.h"

#include "admin/console/AdminTableView.h"
#include "admin/console/AdminUIView.h"
#include "admin/console/AdminUIViewModel.h"
#include "admin/console/AdminVideos.h"
#include "admin/console/ImportPopup.h"
#include "admin/console/StaffBackend.h"
#include "backend/ParseGraphQLManager.h"
#include "backend/generated/AdminGetGameSessionByLocalIds.h"
#include "backend/generated/AdminGetGameSessionBySessionIds.h"
#include "backend/generated/GetBestGameSessions.h"
#include "backend/generated/GetEngagedUsers.h"
#include "backend/generated/GetFailedToSetupRecordings.h"
#include "backend/generated/GetLeastEngagedUsers.h"
#include "backend/generated/GetRandomGameSessions.h"
#include "backend/generated/GetUserGameSessionsByGameIds.h"

#include <fmt/format.h>

// A table pairs a view with the list in the model that it shows. The view may be missing, so the
// queries test it before they use the table.
AdminQueries::AdminQueries(AdminUIView& view, AdminVideos& videos)
    : view_(view),
      model_(view.model()),
      videos_(videos),
      topSessions_ {view.topSessionsTableView, model_.topSessionsTableSource},
      recentSessions_ {view.recentSessionsTableView, model_.recentSessionsTableSource},
      engagedUsers_ {view.engagedUsersTableView, model_.engagedUsersTableSource},
      recordingStats_ {view.userRecordingStatsTableView, model_.userRecordingStatsTableSource} {}

// The token is the view's, so what is bound to this object ends with the view.
AdminQueries::operator const CancellationToken&() const { return view_; }

// ---- The inputs --------------------------------------------------------------------------------------

AdminQueries::Inputs AdminQueries::ReadInputs() const {
    const DateRange range = model_.inputDateRange.value();
    return {model_.inputGameId.value(), DateRangeMethods::GetStartTime(range),
        DateRangeMethods::GetEndTime(range), model_.inputRecordLimit.value()};
}

// Writes the log entry itself, so a caller only has to leave when this is false.
bool AdminQueries::IsGameChosen() {
    const bool isChosen = model_.inputGameId.value().has_value();
    if (!isChosen)
        model_.Log("Please select the game to query.");
    return isChosen;
}

std::string AdminQueries::GameAndRangeText() const {
    const std::optional<GameId> game = model_.inputGameId.value();
    return fmt::format("{} in {}", game ? GameIdMethods::StringValue(*game) : "all games",
        DateRangeMethods::StringValue(model_.inputDateRange.value()));
}

// ---- From an answer to a table -----------------------------------------------------------------------

template <class Row, class Item>
static std::vector<std::shared_ptr<Row>> RowsOf(const std::vector<Item>& items) {
    std::vector<std::shared_ptr<Row>> rows;
    for (const Item& item : items)
        rows.push_back(std::make_shared<Row>(item));
    return rows;
}

// An answer without its list has no rows at all, not even none.
template <class Row, class Item>
static std::optional<std::vector<std::shared_ptr<Row>>> RowsOf(
    const std::optional<std::vector<Item>>& items) {
    return items ? std::optional(RowsOf<Row>(*items)) : std::nullopt;
}

// The callers need not name a row type, since a connection holds sessions only.
template <class Node> static std::optional<SessionRows> RowsOf(const GameSessionConnection<Node>& sessions) {
    return sessions.edges ? std::optional(RowsOf<SessionTableRow>(sessions.nodes())) : std::nullopt;
}

template <class Node>
static void AppendRows(SessionRows& rows, const std::vector<GameSessionEdge<Node>>& edges) {
    // An edge may come without its node and then gives no row.
    for (const GameSessionEdge<Node>& edge : edges)
        if (edge.node)
            rows.push_back(std::make_shared<SessionTableRow>(*edge.node));
}

// Empties a table before its request, so that old rows do not stand there as the answer to new
// inputs. The empty argument leaves no video view active. UpdateContent comes last because it has
// to see the cleared list.
template <class Rows> void AdminQueries::Reset(const Table<Rows>& table) {
    table.source.clear();
    view_.SetActiveTableView(table.view, true);
    view_.SetActiveVieoView({});
    table.view->UpdateContent();
}

// An empty list logs "Fetched 0 rows." and replaces the old rows. Without a list the entry has no
// number and the table stays as it is.
template <class Rows> void AdminQueries::Show(const Table<Rows>& table, std::optional<Rows> rows) {
    model_.Log(fmt::format("Fetched {} rows.", rows ? std::to_string(rows->size()) : ""));
    if (!rows)
        return;
    table.source = *std::move(rows);
    // The buttons are connected once the rows are in the source, and each gets the position its
    // row has there.
    for (int index = 0; index < std::ssize(table.source); ++index)
        ConnectVideoButton(*table.source[index], index);
    view_.SetActiveTableView(table.view, false);
    // A session has one video, while a row of a user's stats stands for several, which need the
    // grid.
    view_.SetActiveVieoView(std::is_same_v<Rows, SessionRows> ? view_.videoSingleView : view_.videoGridView);
    table.view->UpdateContent();
}

void AdminQueries::ConnectVideoButton(SessionTableRow& row, int index) {
    // The ID and the address are copied, so the action does not depend on the row. Taps that come
    // while a video is still being fetched are dropped.
    row.onTapDownloadVideo.Subscribe(
        *this, WhileBusy::Drop, [this, index, localId = row.localId, url = row.downloadUrl] {
            return videos_.HandleSessionTableDownloadVideo(index, localId, url);
        });
}

void AdminQueries::ConnectVideoButton(UserRecordingStatsTableRow& row, int index) {
    row.onTapDownloadVideo.Subscribe(
        *this, WhileBusy::Drop, [this, index, userId = row.userId, gameId = row.gameId] {
            // The key is read at the tap, not when the button was connected.
            return videos_.HandleRecordingStatsTableDownloadVideo(
                index, userId, gameId, model_.isOptionKeyPressed);
        });
}

// ---- Sessions ----------------------------------------------------------------------------------------

Task<void> AdminQueries::GetTopSessions() {
    // The view is tested first, so without a table there is no log entry about the game either.
    if (!topSessions_.view || !IsGameChosen())
        co_return;
    const Inputs inputs = ReadInputs();
    // The game is sure to be there, since nothing is awaited between the check and this line.
    const std::string gameId(GameIdMethods::StringValue(*inputs.game));
    Reset(topSessions_);
    const Ref<ParseGraphQLManager> backend = co_await StaffBackend();
    const auto answer =
        co_await First(backend->GetBestGameSessions(gameId, inputs.start, inputs.end, inputs.limit));
    // A GraphQL answer can arrive and still report errors. Throwing here keeps Show from logging a
    // number of rows for it.
    answer.ThrowIfErrors();
    Show(topSessions_, answer.data ? RowsOf(answer.data->best) : std::nullopt);
}

Task<void> AdminQueries::GetRandomSessions() {
    if (!topSessions_.view || !IsGameChosen())
        co_return;
    const Inputs inputs = ReadInputs();
    Reset(topSessions_);
    const Ref<ParseGraphQLManager> backend = co_await StaffBackend();
    const auto answer = co_await backend->GetRandomGameSessions(
        *inputs.game, inputs.start.unixSeconds(), inputs.end.unixSeconds(), inputs.limit);
    // No answer and an answer without its list both become nullopt, which Show takes as no rows at
    // all.
    Show(topSessions_, answer ? RowsOf<SessionTableRow>(answer->getRandomGameSessions) : std::nullopt);
}

// All games for none, and its minigames for the party.
static std::vector<std::string> GameIdsFor(std::optional<GameId> chosen) {
    std::vector<GameId> games = chosen ? GameIdMethods::AssociatedGameIds(*chosen) : std::vector<GameId>();
    // A game with no associated ones stands for itself.
    if (chosen && games.empty())
        games = {*chosen};
    // Runs only if no game is chosen. It relies on the games being numbered from 0 without gaps.
    for (int number = 0; !chosen && number < gameIdCount; ++number)
        games.push_back(GameId(number));
    std::vector<std::string> ids;
    for (const GameId game : games)
        ids.emplace_back(GameIdMethods::StringValue(game));
    return ids;
}

Task<void> AdminQueries::GetRecentSessions() {
    if (!recentSessions_.view)
        co_return;
    const std::string userId(Trimmed(model_.inputUserId.value()));
    // Checked before Reset, so a missing ID leaves the table on screen as it was. An ID of spaces
    // counts as missing.
    if (userId.empty()) {
        model_.Log("Please input User ID.");
        co_return;
    }
    const Inputs inputs = ReadInputs();
    Reset(recentSessions_);
    const Ref<ParseGraphQLManager> backend = co_await StaffBackend();
    // The request carries the user, the games and the limit but no dates, so the chosen range has
    // no effect here.
    const auto answer =
        co_await First(backend->GetUserGameSessionsByGameIds(userId, GameIdsFor(inputs.game), inputs.limit));
    answer.ThrowIfErrors();
    Show(recentSessions_, answer.data ? RowsOf(answer.data->userGameSessions) : std::nullopt);
}

Task<void> AdminQueries::GetFailedToSetupRecordings() {
    if (!topSessions_.view)
        co_return;
    const Inputs inputs = ReadInputs();
    // No choice passes and asks about all games. Only a chosen game without setup recordings is
    // turned away, with a list of those that have them.
    if (inputs.game && !GameIdMethods::IsSetupRecordingSupported(*inputs.game)) {
        std::vector<std::string_view> names;
        for (const GameId supported : GameIdMethods::GetSetupRecordingSupportedGames())
            names.push_back(GameIdMethods::DisplayName(supported));
        model_.Log(fmt::format("Setup recordings are only supported in: ${}", fmt::join(names, ", ")));
        co_return;
    }
    Reset(topSessions_);
    // The dots announce that more is to come. Show logs the result as an entry of its own.
    model_.Log("Querying failed to setup recordings of " + GameAndRangeText() + " ...");
    const Ref<ParseGraphQLManager> backend = co_await StaffBackend();
    const auto answer = co_await backend->GetFailedToSetupRecordings(
        inputs.game, inputs.start.unixSeconds(), inputs.end.unixSeconds(), inputs.limit);
    // This answer is a plain list, and the template Show accepts only an optional, hence the
    // wrapping.
    Show(topSessions_, std::optional(RowsOf<SessionTableRow>(answer)));
}

// The IDs are taken by value, so the coroutine keeps its own list while it waits.
Task<void> AdminQueries::SearchSessionsByIds(std::vector<std::string> ids) {
    if (!recentSessions_.view)
        co_return;
    // There is no Reset here, so the earlier table stays in view until the answers have come.
    model_.Log("Searching sessions ...");
    const Ref<ParseGraphQLManager> backend = co_await StaffBackend();
    SessionRows rows;
    // An ID can be of either kind, so all of them are tried as both, one request after the other.
    // Nothing removes duplicates: a session that both requests return gets two rows.
    AppendRows(rows, co_await backend->AdminGetSessionsBySessionIds(ids));
    AppendRows(rows, co_await backend->AdminGetSessionsByLocalIds(ids));
    Show(recentSessions_, std::optional(rows));
}

// ---- Users -------------------------------------------------------------------------------------------

Task<void> AdminQueries::GetEngagedUsers() {
    if (!engagedUsers_.view)
        co_return;
    const Inputs inputs = ReadInputs();
    Reset(engagedUsers_);
    model_.Log("Querying most engaged users of " + GameAndRangeText() + " ...");
    const Ref<ParseGraphQLManager> backend = co_await StaffBackend();
    const auto answer = co_await backend->GetEngagedUsers(
        inputs.game, inputs.start.unixSeconds(), inputs.end.unixSeconds(), inputs.limit);
    // The least engaged users go to this same table, so the two queries replace each other's rows.
    Show(engagedUsers_, answer ? RowsOf<UserRecordingStatsTableRow>(answer->getEngagedUsers) : std::nullopt);
}

Task<void> AdminQueries::GetLeastEngagedUsers() {
    if (!engagedUsers_.view)
        co_return;
    const Inputs inputs = ReadInputs();
    Reset(engagedUsers_);
    model_.Log("Querying least engaged users of " + GameAndRangeText() + " ...");
    const Ref<ParseGraphQLManager> backend = co_await StaffBackend();
    const auto answer = co_await backend->GetLeastEngagedUsers(
        inputs.game, inputs.start.unixSeconds(), inputs.end.unixSeconds(), inputs.limit);
    Show(engagedUsers_,
        answer ? RowsOf<UserRecordingStatsTableRow>(answer->getLeastEngagedUsers) : std::nullopt);
}

// With a list of IDs the typed one is ignored, and without a list the typed one is used alone.
Task<void> AdminQueries::GetUserRecordingStats(std::optional<std::vector<std::string>> userIds) {
    if (!recordingStats_.view)
        co_return;
    // Comes before the check of the ID, so a missing ID leaves an empty table open.
    Reset(recordingStats_);
    const std::string typedId(Trimmed(model_.inputUserId.value()));
    if (!userIds && typedId.empty()) {
        model_.Log("Please input User ID");
        co_return;
    }
    if (!userIds)
        userIds = {typedId};
    const Inputs inputs = ReadInputs();
    model_.Log("Querying user recording stats in "
        + DateRangeMethods::StringValue(model_.inputDateRange.value()) + " ...");
    const Ref<ParseGraphQLManager> backend = co_await StaffBackend();
    const auto answer = co_await backend->GetUserRecordingStats(
        *userIds, {}, inputs.start.unixSeconds(), inputs.end.unixSeconds(), true);
    // Kept in a variable because it is needed twice. The copy that Show gets points to the same
    // row objects.
    const UserRows rows = RowsOf<UserRecordingStatsTableRow>(answer.result);
    // Has to come before Show, which updates the table's content at its end.
    SetTotalRecordings(rows);
    Show(recordingStats_, std::optional(rows));
}
