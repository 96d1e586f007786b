/*
 * Keeps the ratings that a match needs and updates the player's own when it ends. The player's
 * record is read from the current backend user each time, while the opponent's rating is held in
 * this object. SetOpponentRating has to come before SetPlayerGameResult, which has the record
 * updated against that rating and starts the save without waiting for it.
 */
#include "games/pong/network/UserEloRatingManager.h"

#include "backend/ParseGraphQLManager.h"
#include "engine/core/Names.h"
#include "foundation/Logger.h"

#include <fmt/format.h>

#include <cmath>

namespace VidirIror {

static std::string Describe(const EloRatingRecord& record) {
    return fmt::format("rating={} maximumRating={} numberOfPlayedGames={}", record.rating,
        record.maximumRating, record.numberOfPlayedGames);
}

// If the backend is away, the record stays here and goes with the next save.
static Task<void> Save(EloRatingRecord record) {
    const auto change = [record](ParseCurrentUser user) {
        user.eloRatingRecordForVidirIror = record;
        return user;
    };
    // Outcome turns a failure into a status, which is dropped here, so nothing is thrown at the
    // caller.
    co_await Outcome(ParseGraphQLManager::instance().UpdateCurrentUser(change, false));
}

EloRatingRecord UserEloRatingManager::GetPlayerRecord() const {
    const std::shared_ptr<ParseCurrentUser>& user = ParseGraphQLManager::instance().currentUser().value();
    const bool isRated = user && user->eloRatingRecordForVidirIror;
    // A new record is only returned, not stored. It reaches the user with the first game result.
    const EloRatingRecord record =
        isRated ? *user->eloRatingRecordForVidirIror : EloRatingSystem::CreateNewRecord();
    Logger::Log("UserEloRatingManager: Player ELO rating record: " + Describe(record));
    return record;
}

void UserEloRatingManager::SetOpponentRating(float opponentRating) {
    // NaN or infinity would otherwise pass through the calculation into the stored record. An
    // earlier rating stays in place.
    if (!std::isfinite(opponentRating))
        return;
    opponentRating_ = opponentRating;
    Logger::Log(fmt::format("UserEloRatingManager: Got opponent rating: {}", opponentRating));
}

void UserEloRatingManager::SetPlayerGameResult(EloRatingSystem::GameResult gameResult) {
    if (!opponentRating_) {
        Logger::LogError("UserEloRatingManager: Missing opponent rating when setting game result");
        return;
    }
    EloRatingRecord record = GetPlayerRecord();
    // Kept for the log, as the next call changes the record in place.
    const float oldRating = record.rating;
    EloRatingSystem::UpdateRecordWithGameResult(record, *opponentRating_, gameResult);
    Forget(Save(record));
    Logger::Log(
        fmt::format("UserEloRatingManager: Updated current user with updated ELO record: oldRating={}, "
                    "opponentRating={}, gameResult={}, {}",
            oldRating, *opponentRating_, NameOf(gameResult), Describe(record)));
}

} // namespace VidirIror
