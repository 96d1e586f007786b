#pragma once

#include "engine/scene/Template.h"
#include "foundation/catalogue/GameId.h"
#include "foundation/ui/View.h"

class AdminTableView;
class AdminUIViewModel;
class DropDown;
class ImportPopup;
class Label;
class LogPanel;
class TextField;
class VideoGridView;

// The one screen of the console. Its controls write the model's inputs or publish its events; the manager
// answers them, and says which table and which videos to show. Any control may be missing.
class AdminUIView : public View {
public:
    enum class ImportMode { searchSessionsByIds, searchUsersByIds };

    // Set by the template
    Ref<DropDown> gameIdDropdown;
    Ref<DropDown> dateRangeDropdown;
    Ref<DropDown> recordLimitDropdown; // each of its entries has a number in it
    Ref<LogPanel> messagePanelText;
    Ref<TextField> inputUserId;
    Ref<VideoGridView> videoSingleView;
    Ref<VideoGridView> videoGridView;
    Ref<ImportPopup> importPopup;
    Ref<Label> tableTitle;
    Ref<AdminTableView> topSessionsTableView;
    Ref<AdminTableView> recentSessionsTableView;
    Ref<AdminTableView> engagedUsersTableView;
    Ref<AdminTableView> userRecordingStatsTableView;

    Ref<AdminTableView> activeTable;
    Ref<AdminTableView> lastActiveTable; // where the back button leads
    ImportMode importMode = ImportMode::searchSessionsByIds;

    static Template<AdminUIView> StandardTemplate();

    void SetModel(std::shared_ptr<AdminUIViewModel> model); // before it starts
    bool HasModel() const { return bool(model_); }
    AdminUIViewModel& model() const { return *model_; }

    void SetGameIdDropdown(std::optional<GameId> game);
    void SetActiveTableView(Ref<AdminTableView> table, bool push);
    void SetActiveVieoView(const Ref<VideoGridView>& videos); // empties both lists; none shows neither
    const Ref<VideoGridView>& activeVieoView() const { return activeVieoView_; }

    void OnChangeGameIdDropdown(int value);
    void OnChangeDateRangeDropdown(int value);
    void OnChangeRecordLimitDropdown(int value);
    void OnInputUserIdFieldChanged(const std::string& value);
    void OnTapGetUserSessionsButton();
    void OnTapGetUserRecordingStatsButton();
    void OnTapGetBestGameSessionsButton();
    void OnTapGetRandomGameSessionsButton();
    void OnTapGetEngagedUsersButton();
    void OnTapGetLeastEngagedUsersButton();
    void OnTapGetFailedToSetupRecordingsButton();
    void OnTapBackButton();
    void OnTapCopyTable();
    void OnTapSearchSessionsByIds() { OpenImportPopup(ImportMode::searchSessionsByIds); }
    void OnTapSearchUsersByIds() { OpenImportPopup(ImportMode::searchUsersByIds); }

    bool OnBackPressed() override { return false; }

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void Publish(AsyncMessageBroker<> AdminUIViewModel::*request);

    // Those that there are
    std::vector<Ref<AdminTableView>> dataTables() const;
    std::vector<Ref<VideoGridView>> videoViews() const;

    void BindImportPopup();
    void SetImportPopupActive(bool isActive);
    void OpenImportPopup(ImportMode mode);
    void ImportDataFromPopup(const std::vector<std::string>& ids);

    std::shared_ptr<AdminUIViewModel> model_;
    Ref<VideoGridView> activeVieoView_;
    std::vector<std::optional<GameId>> gameIds_; // behind the entries of the picker
};
