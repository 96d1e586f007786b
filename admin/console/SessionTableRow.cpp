#include "admin/console/SessionTableRow.h"

#include "backend/generated/GetFailedToSetupRecordings.h"
#include "backend/generated/GetRandomGameSessions.h"

#include <cmath>

SessionTableRow::SessionTableRow(const GetRandomGameSessions_GetRandomGameSessions_GameSessionData& item)
    : objectId(item.objectId),
      gameId(item.gameId),
      localId(item.localId),
      createdBy(item.createdBy),
      startAt(DateTime::FromUnixSeconds(item.startAt)),
      endAt(DateTime::FromUnixSeconds(item.endAt)),
      score(item.score),
      battleLeftScore(item.battleLeftScore),
      battleRightScore(item.battleRightScore) {}

SessionTableRow::SessionTableRow(
    const GetFailedToSetupRecordings_GetFailedToSetupRecordings_SetupRecordingData& item)
    : objectId(item.localId),
      gameId(item.gameId),
      localId(item.localId),
      createdBy(item.userId),
      startAt(DateTime::FromUnixSeconds(item.startAt)),
      score(0),
      battleLeftScore(0),
      battleRightScore(0),
      downloadUrl(item.downloadUrl) {
    constexpr double longestDuration = 1e10; // beyond it, the end may lie outside the calendar
    if (std::abs(item.duration) < longestDuration)
        endAt = DateTime::FromUnixSeconds(item.startAt + std::int64_t(item.duration));
}

std::optional<double> SessionTableRow::durationInSeconds() const {
    if (!startAt || !endAt)
        return std::nullopt;
    return std::chrono::duration<double>(*endAt - *startAt).count();
}

void SessionTableRow::DownloadVideo() {
    if (!localId.empty())
        onTapDownloadVideo.Publish();
}
