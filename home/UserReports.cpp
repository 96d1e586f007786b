/*
 * Records who is using the app for the services that want to know. StartCrashReports has to run
 * before ReportCurrentUser also updates the crash reports; until then only the log and the
 * messages hear of a new user.
 */
#include "home/UserReports.h"

#include "backend/ParseCurrentUser.h"
#include "engine/core/Log.h"
#include "foundation/common/CurrentUserId.h"
#include "foundation/services/EngagementMessages.h"
#include "foundation/services/ServiceFile.h"

std::string TextOf(const ParseCurrentUser& user) {
    return WriteJson({{"userId", user.userId}, {"username", user.username.value_or("")}});
}

static const ServiceFile& CrashReports() {
    // Made at the first call and shared by all later ones.
    static const ServiceFile file("crash-reports");
    return file;
}

void UserReports::StartCrashReports() {
    CrashReports().Write(
        {{"user", CurrentUserId()}, {"UserName", CurrentUserId()}, {"Environment", "Production"}});
    areCrashReportsStarted_ = true;
}

void UserReports::ReportCurrentUser(const ParseCurrentUser* user) const {
    // Null stands for nobody, and empty texts then replace the previous user in the files.
    const std::string userId = user ? user->userId : "";
    const std::string userName = user ? user->username.value_or("") : "";
    if (areCrashReportsStarted_)
        CrashReports().Write({{"user", userId}, {"UserName", userName}});
    ServiceFile("log").Write({{"UserId", userId}, {"UserName", userName}});
    // Messages are told only of a real user, so they are left alone without one.
    if (user) {
        EngagementMessages messages;
        messages.ChangeUser(userId);
        messages.AddUserAlias(userId, "external_user_id");
    }
    Log(LogLevel::Line, "Updated 3rd party service data to new current user.");
}
