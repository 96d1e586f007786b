#pragma once

#include "admin/console/AdminQueries.h"
#include "admin/console/AdminVideos.h"
#include "foundation/ui/ViewManager.h"

// Manages the scene "AdminScene", in which staff look at users, sessions and videos on the backend. It opens
// the one view, hands its requests to the queries and the videos, and leads from a row to the next table.
// Every outcome is a line in the view's log. Until the view is there, nothing happens.
class AdminUISceneManager : public ViewManager {
public:
    Template<AdminUIView> adminViewTemplate; // set by the scene
    Ref<AdminUIView> view;

    Task<void> OpenAdminView();
    void UpdateEnvironment(bool isProductionEnvironment);

    void SetInputUserId(const std::string& userId);
    void SetInputGameId(std::optional<GameId> gameId);
    void SetInputGameId(const std::string& gameIdString); // none if it names no game

    // With the index of the row in its source
    void HandleSelectTopSessionsTableRow(int index);
    void HandleSelectRecentSessionsTableRow(int index);
    void HandleSelectEngagedUsersTableRow(int index);
    void HandleSelectUserRecordingStatsTableRow(int index);

    void HandleCopySessionsTable(const SessionRows& rows);
    void HandleCopyEngagedUsersTable(const UserRows& rows);
    void HandleCopyUserRecordingStatsTable(const UserRows& rows);

protected:
    void OnStart() override { Forget(OpenAdminView()); }

private:
    bool HasModel() const;
    AdminUIViewModel& model() const;
    void SubscribeToQueries();
    void SubscribeToTablesAndVideos();
    void Start(Task<void> query);
    void CopyTable(const std::string& text, std::size_t rowCount);

    std::optional<AdminVideos> videos_;
    std::optional<AdminQueries> queries_;
};
