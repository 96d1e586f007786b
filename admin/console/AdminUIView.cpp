#include "admin/console/AdminUIView.h"

#include "admin/LogPanel.h"
#include "admin/console/AdminTableView.h"
#include "admin/console/AdminUIViewModel.h"
#include "admin/console/ImportPopup.h"
#include "admin/console/VideoGridView.h"
#include "engine/input/Keys.h"
#include "engine/ui/Elements.h"
#include "foundation/Logger.h"

#include <algorithm>

// ---- The model ---------------------------------------------------------------------------------------

// All that the handlers refer to belongs to the model, which the view keeps.
template <class Rows>
static void BindTable(const AdminUIView& view, const Ref<AdminTableView>& table, const Rows& source,
    AsyncMessageBroker<int>& onSelect, AsyncMessageBroker<Rows>& onCopy) {
    if (!table)
        return;
    table->onSelectRow.Subscribe(view, [&onSelect](int index) { onSelect.Publish(index); });
    table->onCopyTable.Subscribe(view, [&source, &onCopy](const std::vector<int>& indices) {
        Rows rows;
        for (const int index : indices)
            rows.push_back(source.at(index));
        onCopy.Publish(rows);
    });
}

void AdminUIView::SetModel(std::shared_ptr<AdminUIViewModel> model) {
    model_ = std::move(model);
    if (inputUserId)
        model_->inputUserId.Subscribe(
            *this, [this](const std::string& userId) { inputUserId->SetText(userId); });
    if (messagePanelText)
        model_->messagePanelText.Subscribe(
            *this, [this](const std::string& log) { messagePanelText->Show(log); });

    BindTable(*this, topSessionsTableView, model_->topSessionsTableSource,
        model_->onSelectTopSessionsTableRow, model_->onCopyTopSessionsTable);
    BindTable(*this, recentSessionsTableView, model_->recentSessionsTableSource,
        model_->onSelectRecentSessionsTableRow, model_->onCopyRecentSessionsTable);
    BindTable(*this, engagedUsersTableView, model_->engagedUsersTableSource,
        model_->onSelectEngagedUsersTableRow, model_->onCopyEngagedUsersTable);
    BindTable(*this, userRecordingStatsTableView, model_->userRecordingStatsTableSource,
        model_->onSelectUserRecordingStatsTableRow, model_->onCopyUserRecordingStatsTable);

    for (const Ref<VideoGridView>& videos : videoViews()) {
        videos->onTapShareVideo.Subscribe(
            *this, [this](const VideoGridView::Video& video) { model_->onTapShareVideo.Publish(video); });
        videos->onTapDownloadVideo.Subscribe(
            *this, [this](const VideoGridView::Video& video) { model_->onTapDownloadVideo.Publish(video); });
    }
    BindImportPopup();
}

void AdminUIView::OnStart() {
    if (gameIdDropdown) {
        gameIds_ = {std::nullopt};
        std::vector<std::string> games {"<All Games>"};
        for (int number = 0; number < gameIdCount; ++number) {
            gameIds_.emplace_back(GameId(number));
            games.emplace_back(GameIdMethods::DisplayName(GameId(number)));
        }
        gameIdDropdown->SetOptions(games);
    }
    if (dateRangeDropdown) {
        std::vector<std::string> ranges;
        for (const DateRange range : DateRangeMethods::all)
            ranges.push_back(DateRangeMethods::StringValue(range));
        dateRangeDropdown->SetOptions(ranges);
    }
    SetImportPopupActive(false);
}

void AdminUIView::OnFrame() {
    if (activeTable && model_)
        model_->isOptionKeyPressed = IsHeld(Key::LeftAlt) || IsHeld(Key::RightAlt);
}

// ---- The inputs --------------------------------------------------------------------------------------

void AdminUIView::SetGameIdDropdown(std::optional<GameId> game) {
    const auto entry = std::find(gameIds_.begin(), gameIds_.end(), game);
    if (gameIdDropdown && entry != gameIds_.end())
        gameIdDropdown->Set(int(entry - gameIds_.begin()));
}

void AdminUIView::OnChangeGameIdDropdown(int value) {
    if (model_)
        model_->inputGameId.Set(gameIds_.at(value));
}

void AdminUIView::OnChangeDateRangeDropdown(int value) {
    if (model_)
        model_->inputDateRange.Set(DateRangeMethods::all.at(value));
}

void AdminUIView::OnChangeRecordLimitDropdown(int value) {
    if (!model_ || !recordLimitDropdown)
        return;
    const std::string& entry = recordLimitDropdown->options().at(value);
    model_->inputRecordLimit.Set(std::stoi(entry.substr(entry.find_first_of("0123456789"))));
}

void AdminUIView::OnInputUserIdFieldChanged(const std::string& value) {
    if (model_)
        model_->inputUserId.Set(value);
}

// ---- The queries -------------------------------------------------------------------------------------

void AdminUIView::Publish(AsyncMessageBroker<> AdminUIViewModel::*request) {
    if (model_)
        (model_.get()->*request).Publish();
}

void AdminUIView::OnTapGetUserSessionsButton() { Publish(&AdminUIViewModel::onTapGetUserSessions); }
void AdminUIView::OnTapGetUserRecordingStatsButton() {
    Publish(&AdminUIViewModel::onTapGetUserRecordingStats);
}
void AdminUIView::OnTapGetBestGameSessionsButton() { Publish(&AdminUIViewModel::onTapGetBestGameSessions); }
void AdminUIView::OnTapGetRandomGameSessionsButton() {
    Publish(&AdminUIViewModel::onTapGetRandomGameSessions);
}
void AdminUIView::OnTapGetEngagedUsersButton() { Publish(&AdminUIViewModel::onTapGetEngagedUsers); }
void AdminUIView::OnTapGetLeastEngagedUsersButton() { Publish(&AdminUIViewModel::onTapGetLeastEngagedUsers); }
void AdminUIView::OnTapGetFailedToSetupRecordingsButton() {
    Publish(&AdminUIViewModel::onTapGetFailedToSetupRecordings);
}

// ---- Tables and videos -------------------------------------------------------------------------------

template <class T> static std::vector<Ref<T>> Present(std::vector<Ref<T>> components) {
    std::erase_if(components, [](const Ref<T>& component) { return !component; });
    return components;
}

std::vector<Ref<AdminTableView>> AdminUIView::dataTables() const {
    return Present<AdminTableView>(
        {topSessionsTableView, recentSessionsTableView, engagedUsersTableView, userRecordingStatsTableView});
}

std::vector<Ref<VideoGridView>> AdminUIView::videoViews() const {
    return Present<VideoGridView>({videoSingleView, videoGridView});
}

void AdminUIView::SetActiveTableView(Ref<AdminTableView> table, bool push) {
    if (push && activeTable) {
        Logger::Log("Set lastActiveTable = " + activeTable->object().name);
        lastActiveTable = activeTable;
    }
    Logger::Log("Set activeTable = " + table->object().name);
    activeTable = table;
    if (tableTitle)
        tableTitle->SetText(table->object().name);
    for (const Ref<AdminTableView>& candidate : dataTables())
        candidate->object().SetActive(candidate == table);
}

// The videos of the table that comes back need their list.
void AdminUIView::OnTapBackButton() {
    if (!lastActiveTable)
        return;
    SetActiveTableView(lastActiveTable, true);
    const bool hasSessions = activeTable == topSessionsTableView || activeTable == recentSessionsTableView;
    const Ref<VideoGridView> videos = hasSessions ? videoSingleView : videoGridView;
    if (videos != activeVieoView_)
        SetActiveVieoView(videos);
}

void AdminUIView::OnTapCopyTable() {
    if (activeTable)
        activeTable->CopyTable();
}

void AdminUIView::SetActiveVieoView(const Ref<VideoGridView>& videos) {
    activeVieoView_ = videos;
    for (const Ref<VideoGridView>& candidate : videoViews()) {
        candidate->Reset();
        candidate->object().SetActive(candidate == videos);
    }
}

// ---- Pasted ids --------------------------------------------------------------------------------------

void AdminUIView::BindImportPopup() {
    if (!importPopup)
        return;
    importPopup->onTapImportButton.Subscribe(*this, [this](const std::vector<std::string>& ids) {
        ImportDataFromPopup(ids);
        SetImportPopupActive(false);
    });
    importPopup->onTapCancelImportButton.Subscribe(*this, [this] { SetImportPopupActive(false); });
}

void AdminUIView::SetImportPopupActive(bool isActive) {
    if (!importPopup)
        return;
    importPopup->inputField->SetText("");
    importPopup->object().SetActive(isActive);
}

void AdminUIView::OpenImportPopup(ImportMode mode) {
    importMode = mode;
    SetImportPopupActive(true);
    if (importPopup)
        importPopup->Focus();
}

void AdminUIView::ImportDataFromPopup(const std::vector<std::string>& ids) {
    if (importMode == ImportMode::searchUsersByIds)
        model_->onSearchUsersByIds.Publish(ids);
    else
        model_->onSearchSessionsByIds.Publish(ids);
}
