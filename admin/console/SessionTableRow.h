#pragma once

#include "engine/core/DateTime.h"
#include "foundation/common/AsyncMessageBroker.h"

#include <optional>
#include <string>
#include <vector>

struct GetFailedToSetupRecordings_GetFailedToSetupRecordings_SetupRecordingData;
struct GetRandomGameSessions_GetRandomGameSessions_GameSessionData;

// A session in a table of the console. Any client may have written its values: they are taken as they are,
// and checked where they are used.
class SessionTableRow {
public:
    // Of a game session as any answer has it
    template <class Node>
    explicit SessionTableRow(const Node& node)
        : objectId(node.objectId),
          gameId(node.gameId),
          localId(node.localId),
          createdBy(node.createdBy ? std::optional(node.createdBy->objectId) : std::nullopt),
          startAt(node.startAt),
          endAt(node.endAt),
          score(node.score),
          battleLeftScore(node.battleLeftScore),
          battleRightScore(node.battleRightScore) {}
    explicit SessionTableRow(const GetRandomGameSessions_GetRandomGameSessions_GameSessionData& item);
    explicit SessionTableRow(
        const GetFailedToSetupRecordings_GetFailedToSetupRecordings_SetupRecordingData& item);

    std::string objectId;
    std::string gameId;
    std::string localId;
    std::optional<std::string> createdBy;
    std::optional<DateTime> startAt;
    std::optional<DateTime> endAt;
    std::optional<double> score;
    std::optional<double> battleLeftScore;
    std::optional<double> battleRightScore;
    std::optional<std::string> downloadUrl; // only a recording of a failed set-up has one

    AsyncMessageBroker<> onTapDownloadVideo;

    std::optional<double> durationInSeconds() const;
    void DownloadVideo(); // nothing without a local id
};

using SessionRows = std::vector<std::shared_ptr<SessionTableRow>>;
