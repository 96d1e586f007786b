#pragma once

#include "admin/console/DateRange.h"
#include "admin/console/SessionTableRow.h"
#include "admin/console/UserRecordingStatsTableRow.h"
#include "engine/async/ReactiveProperty.h"
#include "foundation/ui/ViewModel.h"

class SessionVideoViewModel;

// What the console's view and its manager share: the inputs, the rows of the four tables, and the log.
class AdminUIViewModel : public ViewModel {
public:
    ReactiveProperty<bool> isProductionEnvironment {true}; // else staging
    ReactiveProperty<std::string> inputUserId;
    ReactiveProperty<std::optional<GameId>> inputGameId; // none stands for all games
    ReactiveProperty<DateRange> inputDateRange {DateRange::Last7Days};
    ReactiveProperty<int> inputRecordLimit {15};
    ReactiveProperty<std::string> messagePanelText;
    bool isOptionKeyPressed = false; // Alt

    SessionRows topSessionsTableSource;
    SessionRows recentSessionsTableSource;
    UserRows engagedUsersTableSource;
    UserRows userRecordingStatsTableSource;

    AsyncMessageBroker<> onTapGetUserSessions;
    AsyncMessageBroker<> onTapGetUserRecordingStats;
    AsyncMessageBroker<> onTapGetBestGameSessions;
    AsyncMessageBroker<> onTapGetRandomGameSessions;
    AsyncMessageBroker<> onTapGetEngagedUsers;
    AsyncMessageBroker<> onTapGetLeastEngagedUsers;
    AsyncMessageBroker<> onTapGetFailedToSetupRecordings;
    AsyncMessageBroker<std::vector<std::string>> onSearchSessionsByIds;
    AsyncMessageBroker<std::vector<std::string>> onSearchUsersByIds;

    // With the index of the row in its source
    AsyncMessageBroker<int> onSelectTopSessionsTableRow;
    AsyncMessageBroker<int> onSelectRecentSessionsTableRow;
    AsyncMessageBroker<int> onSelectEngagedUsersTableRow;
    AsyncMessageBroker<int> onSelectUserRecordingStatsTableRow;

    // With the rows in the order in which they are shown
    AsyncMessageBroker<SessionRows> onCopyTopSessionsTable;
    AsyncMessageBroker<SessionRows> onCopyRecentSessionsTable;
    AsyncMessageBroker<UserRows> onCopyEngagedUsersTable;
    AsyncMessageBroker<UserRows> onCopyUserRecordingStatsTable;

    AsyncMessageBroker<std::shared_ptr<SessionVideoViewModel>> onTapShareVideo;
    AsyncMessageBroker<std::shared_ptr<SessionVideoViewModel>> onTapDownloadVideo;

    // The newest entry stands first.
    void Log(const std::string& message) {
        messagePanelText.Set(message + "\n\n" + messagePanelText.value());
    }
};
