#include "admin/console/TableText.h"

#include "admin/ToolElements.h"
#include "engine/text/NumberText.h"

#include <fmt/format.h>

namespace TableText {

static constexpr const char* userTitles = "User ID\tGame ID\tNumber of Recorded Days\tNumber of Recordings";

static std::string Field(const std::string& text) {
    constexpr std::size_t longestField = 1000;
    const std::string line = Tool::OneLine(text, longestField);
    const bool isSpecial = line.find_first_of("=+-@\"") == 0; // a formula, or a field in quotes
    return isSpecial ? "'" + line : line;
}

static std::string Field(const std::optional<double>& number) { return number ? ShortText(*number) : ""; }

static std::string UserFields(const UserRecordingStatsTableRow& row) {
    return fmt::format("{}\t{}\t{}\t{}", Field(row.userId),
        row.gameId ? GameIdMethods::Name(*row.gameId) : "", row.numberOfRecordedDays, row.numberOfRecordings);
}

std::string OfSessions(const SessionRows& rows) {
    std::string text = "Date Time\tGame ID\tUser ID\tScore\tDuration\n";
    for (const auto& row : rows)
        text +=
            fmt::format("{}\t{}\t{}\t{}\t{}\n", row->startAt ? row->startAt->Text() : "", Field(row->gameId),
                Field(row->createdBy.value_or("")), Field(row->score), Field(row->durationInSeconds()));
    return text;
}

std::string OfEngagedUsers(const UserRows& rows) {
    std::string text = fmt::format("{}\n", userTitles);
    for (const auto& row : rows)
        text += UserFields(*row) + "\n";
    return text;
}

std::string OfRecordingStats(const UserRows& rows) {
    std::string text = fmt::format("{}\t%\n", userTitles);
    for (const auto& row : rows)
        text += fmt::format("{}\t{}\n", UserFields(*row), Field(row->percentageOfRecordings()));
    return text;
}

} // namespace TableText
