#pragma once

#include <string>

struct ParseCurrentUser;

// For the log: without the token.
std::string TextOf(const ParseCurrentUser& user);

// Tells the services that watch over the application who plays.
class UserReports {
public:
    // Nobody, if there is no user.
    void ReportCurrentUser(const ParseCurrentUser* user) const;

    void StartCrashReports(); // for the user that is there

private:
    bool areCrashReportsStarted_ = false;
};
