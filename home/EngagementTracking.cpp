/*
 * Asks the backend on how many days the player recorded lately, and reports a milestone when the
 * number is high enough. The checks for 7 and 14 days run side by side and nobody waits for them.
 * Each has a stored flag that ends later checks before they reach the backend.
 */
#include "home/EngagementTracking.h"

#include "backend/ParseGraphQLManager.h"
#include "engine/core/World.h"
#include "foundation/Logger.h"
#include "foundation/analytics/AppEvents.h"
#include "foundation/common/CurrentUserId.h"
#include "foundation/settings/PlayerPrefsStore.h"

#include <fmt/format.h>

namespace {

struct Milestone {
    PlayerPrefsStore::Flag isReached;
    int days;
    int recordedDays; // more than that are needed
    void (*report)();
};

Task<void> Check(Milestone milestone, std::string userId) {
    constexpr std::int64_t secondsOfADay = 24 * 60 * 60;
    if (milestone.isReached.value())
        co_return;
    const std::int64_t until = Now().unixMilliseconds() / 1000;
    const auto stats = co_await ParseGraphQLManager::instance().GetUserRecordingStats(
        {userId}, {}, until - milestone.days * secondsOfADay, until, true);
    // Leaves the flag unset, so a later call asks again.
    if (stats.result.empty())
        co_return;
    const int recordedDays = stats.result.front().numberOfRecordedDays;
    Logger::Log(
        fmt::format("User recording stats in {}d: recording days = {}", milestone.days, recordedDays));
    // The limit itself isn't enough: with 2 for the 7 days, the third recorded day is the first
    // that counts.
    if (recordedDays <= milestone.recordedDays)
        co_return;
    milestone.report();
    // Belongs to the installation and not to userId, so another player here isn't checked again.
    milestone.isReached.Set(true);
}

} // namespace

void TrackUserEngagementIfNeeded() {
    if (CurrentUserId().empty())
        return;
    Forget(Check(
        {PlayerPrefsStore::hasHighEngagement7d, 7, 2, Analytics::TrackHighEngagement7d}, CurrentUserId()));
    Forget(Check(
        {PlayerPrefsStore::hasHighEngagement14d, 14, 3, Analytics::TrackHighEngagement14d}, CurrentUserId()));
}
