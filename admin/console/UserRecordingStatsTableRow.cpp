#include "admin/console/UserRecordingStatsTableRow.h"

#include <algorithm>
#include <cmath>
#include <limits>

std::string UserRecordingStatsTableRow::gameIdString() const {
    return std::string(gameId ? GameIdMethods::DisplayName(*gameId) : "<All Games>");
}

double UserRecordingStatsTableRow::percentageOfRecordings() const {
    return totalRecordings == 0 ? 0 : std::nearbyint(numberOfRecordings * 100.0 / totalRecordings);
}

static int TotalOf(const UserRows& rows) {
    std::int64_t sum = 0;
    for (const auto& row : rows) {
        if (!row->gameId)
            return row->numberOfRecordings;
        sum += row->numberOfRecordings;
    }
    return int(std::min<std::int64_t>(sum, std::numeric_limits<int>::max()));
}

void SetTotalRecordings(const UserRows& rows) {
    const int total = TotalOf(rows);
    for (const auto& row : rows)
        row->totalRecordings = total;
}
