#pragma once

#include "admin/console/SessionTableRow.h"
#include "admin/console/UserRecordingStatsTableRow.h"
#include "engine/async/Task.h"
#include "engine/scene/Ref.h"

class AdminTableView;
class AdminUIView;
class AdminUIViewModel;
class AdminVideos;

// The queries of the console. Each empties its table, asks the backend with the inputs of the view, and shows
// the rows that come. Whatever goes wrong is thrown.
class AdminQueries {
public:
    AdminQueries(AdminUIView& view, AdminVideos& videos);

    Task<void> GetTopSessions();
    Task<void> GetRandomSessions();
    Task<void> GetRecentSessions(); // of all time
    Task<void> GetFailedToSetupRecordings();
    Task<void> SearchSessionsByIds(std::vector<std::string> ids); // object ids and local ids

    Task<void> GetEngagedUsers();
    Task<void> GetLeastEngagedUsers();
    Task<void> GetUserRecordingStats(
        std::optional<std::vector<std::string>> userIds = {}); // or the typed one

    operator const CancellationToken&() const;

private:
    template <class Rows> struct Table {
        Ref<AdminTableView> view;
        Rows& source;
    };

    // What a query asks for. It is read before the login, during which the staff may choose something else.
    struct Inputs {
        std::optional<GameId> game;
        DateTime start;
        DateTime end;
        int limit;
    };

    Inputs ReadInputs() const;
    bool IsGameChosen();
    std::string GameAndRangeText() const;

    template <class Rows> void Reset(const Table<Rows>& table);
    template <class Rows> void Show(const Table<Rows>& table, std::optional<Rows> rows);
    void ConnectVideoButton(SessionTableRow& row, int index);
    void ConnectVideoButton(UserRecordingStatsTableRow& row, int index);

    AdminUIView& view_;
    AdminUIViewModel& model_;
    AdminVideos& videos_;
    const Table<SessionRows> topSessions_;
    const Table<SessionRows> recentSessions_;
    const Table<UserRows> engagedUsers_;
    const Table<UserRows> recordingStats_;
};
