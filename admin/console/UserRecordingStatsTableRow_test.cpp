/*
 * Checks that rows built from backend answers turn their recordings into whole percentages of a
 * common total.
 */
#include "admin/console/UserRecordingStatsTableRow.h"

#include "backend/ParseGraphQLManager.h"

#include <gtest/gtest.h>

static std::vector<double> PercentagesOf(
    std::vector<std::pair<std::optional<std::string>, int>> recordingsOfGames) {
    UserRows rows;
    for (const auto& [game, count] : recordingsOfGames)
        rows.push_back(std::make_shared<UserRecordingStatsTableRow>(ParseGraphQLManager::UserRecordingStats {
            .userId = "ada", .gameId = game, .userCreatedAt = {}, .numberOfRecordings = count}));
    SetTotalRecordings(rows);
    std::vector<double> percentages;
    for (const auto& row : rows)
        percentages.push_back(row->percentageOfRecordings());
    return percentages;
}

TEST(UserRecordingStatsTableRow, TakesItsShareOfAllGamesOrElseOfTheSum) {
    using Numbers = std::vector<double>;
    // The row without a game sets the total to 8, so 1 gives 12.5 and 3 gives 37.5; the halves go
    // to the even 12 and 38.
    EXPECT_EQ(PercentagesOf({{"reaction", 1}, {std::nullopt, 8}, {"skipnik", 3}}), Numbers({12, 100, 38}));
    EXPECT_EQ(PercentagesOf({{"reaction", 5}, {"skipnik", 3}}), Numbers({62, 38}));
    // A total of 0 has to give 0, not the result of a division by zero.
    EXPECT_EQ(PercentagesOf({{"reaction", 0}}), Numbers({0}));
}
