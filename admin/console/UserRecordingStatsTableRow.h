#pragma once

#include "foundation/catalogue/GameId.h"
#include "foundation/common/AsyncMessageBroker.h"

#include <optional>
#include <string>
#include <vector>

// How much a user has played one game, or all of them.
class UserRecordingStatsTableRow {
public:
    // Of an item of any answer about users
    template <class Item>
    explicit UserRecordingStatsTableRow(const Item& item)
        : userId(item.userId),
          gameId(GameIdMethods::StringToGameId(item.gameId.value_or(""))),
          numberOfRecordings(item.numberOfRecordings),
          numberOfRecordedDays(item.numberOfRecordedDays) {}

    std::string userId;
    std::optional<GameId> gameId; // none stands for all games
    int numberOfRecordings;
    int numberOfRecordedDays;
    int totalRecordings = 0;

    AsyncMessageBroker<> onTapDownloadVideo;

    std::string gameIdString() const;
    double percentageOfRecordings() const; // a whole number; halves go to the even one
    void DownloadVideo() { onTapDownloadVideo.Publish(); }
};

using UserRows = std::vector<std::shared_ptr<UserRecordingStatsTableRow>>;

// The recordings of the first row that stands for all games, or else the sum of all, into every row.
void SetTotalRecordings(const UserRows& rows);
