#include "admin/console/AdminUISceneManager.h"

#include "admin/console/AdminUIView.h"
#include "admin/console/AdminUIViewModel.h"
#include "admin/console/StaffBackend.h"
#include "admin/console/TableText.h"
#include "admin/console/VideoGridView.h"
#include "backend/ParseGraphQLManager.h"
#include "engine/input/Clipboard.h"
#include "foundation/configuration/GlobalConfig.h"
#include "media/files/SessionFileManager.h"

#include <fmt/format.h>

bool AdminUISceneManager::HasModel() const { return view && view->HasModel(); }
AdminUIViewModel& AdminUISceneManager::model() const { return view->model(); }

Task<void> AdminUISceneManager::OpenAdminView() {
    if (!adminViewTemplate)
        throw std::runtime_error("Failed to instantiate AdminUIView.");
    view = adminViewTemplate.Instantiate(object());
    view->SetModel(std::make_shared<AdminUIViewModel>());
    videos_.emplace(*view);
    queries_.emplace(*view, *videos_);

    model().isProductionEnvironment.Subscribe(
        *this, [this](bool isProduction) { UpdateEnvironment(isProduction); });
    SubscribeToQueries();
    SubscribeToTablesAndVideos();
    co_await OpenView(view);
}

void AdminUISceneManager::UpdateEnvironment(bool isProductionEnvironment) {
    if (!HasModel())
        return;
    const GlobalConfig& config =
        isProductionEnvironment ? GlobalConfig::production() : GlobalConfig::staging();
    ParseGraphQLManager::Reinitalize(config.parseGraphQLEndpoint);
    SessionFileManager::Reinitalize(config.parseEndpoint);
    model().Log(fmt::format("Using {} environment.", isProductionEnvironment ? "Production" : "Staging"));
}

// ---- Requests of the view ----------------------------------------------------------------------------

void AdminUISceneManager::Start(Task<void> query) { Forget(ReportFailure(model(), std::move(query))); }

void AdminUISceneManager::SubscribeToQueries() {
    using Ids = std::vector<std::string>;
    AdminUIViewModel& requests = model();
    requests.onTapGetUserSessions.Subscribe(*this, [this] { Start(queries_->GetRecentSessions()); });
    requests.onTapGetUserRecordingStats.Subscribe(
        *this, [this] { Start(queries_->GetUserRecordingStats()); });
    requests.onTapGetBestGameSessions.Subscribe(*this, [this] { Start(queries_->GetTopSessions()); });
    requests.onTapGetRandomGameSessions.Subscribe(*this, [this] { Start(queries_->GetRandomSessions()); });
    requests.onTapGetEngagedUsers.Subscribe(*this, [this] { Start(queries_->GetEngagedUsers()); });
    requests.onTapGetLeastEngagedUsers.Subscribe(*this, [this] { Start(queries_->GetLeastEngagedUsers()); });
    requests.onTapGetFailedToSetupRecordings.Subscribe(
        *this, [this] { Start(queries_->GetFailedToSetupRecordings()); });
    requests.onSearchSessionsByIds.Subscribe(*this, WhileBusy::Drop,
        [this](const Ids& ids) { return ReportFailure(model(), queries_->SearchSessionsByIds(ids)); });
    requests.onSearchUsersByIds.Subscribe(*this, WhileBusy::Drop,
        [this](const Ids& ids) { return ReportFailure(model(), queries_->GetUserRecordingStats(ids)); });
}

void AdminUISceneManager::SubscribeToTablesAndVideos() {
    using Video = VideoGridView::Video;
    AdminUIViewModel& requests = model();
    requests.onSelectTopSessionsTableRow.Subscribe(
        *this, [this](int index) { HandleSelectTopSessionsTableRow(index); });
    requests.onSelectRecentSessionsTableRow.Subscribe(
        *this, [this](int index) { HandleSelectRecentSessionsTableRow(index); });
    requests.onSelectEngagedUsersTableRow.Subscribe(
        *this, [this](int index) { HandleSelectEngagedUsersTableRow(index); });
    requests.onSelectUserRecordingStatsTableRow.Subscribe(
        *this, [this](int index) { HandleSelectUserRecordingStatsTableRow(index); });

    for (AsyncMessageBroker<SessionRows>* onCopy :
        {&requests.onCopyTopSessionsTable, &requests.onCopyRecentSessionsTable})
        onCopy->Subscribe(*this, [this](const SessionRows& rows) { HandleCopySessionsTable(rows); });
    requests.onCopyEngagedUsersTable.Subscribe(
        *this, [this](const UserRows& rows) { HandleCopyEngagedUsersTable(rows); });
    requests.onCopyUserRecordingStatsTable.Subscribe(
        *this, [this](const UserRows& rows) { HandleCopyUserRecordingStatsTable(rows); });

    requests.onTapShareVideo.Subscribe(
        *this, [this](const Video& video) { videos_->CopyVideoUrlToClipboard(*video); });
    requests.onTapDownloadVideo.Subscribe(
        *this, WhileBusy::Drop, [this](const Video& video) { return videos_->DownloadVideo(video); });
}

// ---- From a row to the next table --------------------------------------------------------------------

void AdminUISceneManager::SetInputUserId(const std::string& userId) {
    if (HasModel())
        model().inputUserId.Set(userId);
}

void AdminUISceneManager::SetInputGameId(std::optional<GameId> gameId) {
    if (!HasModel())
        return;
    model().inputGameId.Set(gameId);
    view->SetGameIdDropdown(gameId);
}

void AdminUISceneManager::SetInputGameId(const std::string& gameIdString) {
    SetInputGameId(GameIdMethods::StringToGameId(gameIdString));
}

void AdminUISceneManager::HandleSelectTopSessionsTableRow(int index) {
    if (!HasModel())
        return;
    const SessionTableRow& row = *model().topSessionsTableSource.at(index);
    if (!row.createdBy || row.gameId.empty())
        return;
    SetInputUserId(*row.createdBy);
    SetInputGameId(row.gameId);
    Start(queries_->GetRecentSessions());
}

void AdminUISceneManager::HandleSelectRecentSessionsTableRow(int index) {
    if (!HasModel())
        return;
    const SessionTableRow& row = *model().recentSessionsTableSource.at(index);
    if (!row.createdBy)
        return;
    SetInputUserId(*row.createdBy);
    Start(queries_->GetUserRecordingStats());
}

void AdminUISceneManager::HandleSelectEngagedUsersTableRow(int index) {
    if (!HasModel())
        return;
    SetInputUserId(model().engagedUsersTableSource.at(index)->userId);
    Start(queries_->GetUserRecordingStats());
}

void AdminUISceneManager::HandleSelectUserRecordingStatsTableRow(int index) {
    if (!HasModel())
        return;
    const UserRecordingStatsTableRow& row = *model().userRecordingStatsTableSource.at(index);
    SetInputUserId(row.userId);
    SetInputGameId(row.gameId);
    Start(queries_->GetRecentSessions());
}

// ---- Copying -----------------------------------------------------------------------------------------

void AdminUISceneManager::CopyTable(const std::string& text, std::size_t rowCount) {
    if (!HasModel())
        return;
    SetClipboardText(text);
    model().Log(fmt::format("Copied {} rows.", rowCount));
}

void AdminUISceneManager::HandleCopySessionsTable(const SessionRows& rows) {
    CopyTable(TableText::OfSessions(rows), rows.size());
}

void AdminUISceneManager::HandleCopyEngagedUsersTable(const UserRows& rows) {
    CopyTable(TableText::OfEngagedUsers(rows), rows.size());
}

void AdminUISceneManager::HandleCopyUserRecordingStatsTable(const UserRows& rows) {
    CopyTable(TableText::OfRecordingStats(rows), rows.size());
}
