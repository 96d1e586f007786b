#pragma once

#include "admin/console/SessionTableRow.h"
#include "admin/console/UserRecordingStatsTableRow.h"

// The tables of the console as text for a spreadsheet: a line of titles and one for each row, with tabs
// between the fields. What clients wrote can neither begin a new field or line, nor become a formula.
namespace TableText {

std::string OfSessions(const SessionRows& rows);
std::string OfEngagedUsers(const UserRows& rows);
std::string OfRecordingStats(const UserRows& rows);

} // namespace TableText
