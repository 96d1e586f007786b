/*
 * Sends the events of a metagame's popup, start and end, and keeps the counts of the match in
 * between. A start creates the values, the game fills them in through GetActiveTracker, and an end
 * turns them into properties, sends them and drops them. Quitting is an end with the current
 * minigame noted first.
 */
#include "games/party/analytics/PartyMetagameAnalyticsTracker.h"

#include "engine/core/Names.h"
#include "foundation/Logger.h"
#include "foundation/analytics/AnalyticsManager.h"
#include "games/party/analytics/PropertyText.h"

namespace Bomblin {

using FirstToFiveTrackingValues = PartyMetagameAnalyticsTracker::FirstToFiveTrackingValues;

// The two tests are negated so that a tie passes both: 0 counts for player 1, 1 for player 2, and
// 2 or -1 for each of them. The rounds won can therefore add up to more than totalRoundsPlayed_.
void FirstToFiveTrackingValues::SetRoundCompleted(int winningPlayerIndex) {
    ++totalRoundsPlayed_;
    if (winningPlayerIndex != 1)
        ++player1RoundsWon_;
    if (winningPlayerIndex != 0)
        ++player2RoundsWon_;
}

// Unless this is called, gameEndedOn is sent as an empty text.
void FirstToFiveTrackingValues::SetMetagameExitAtGame(GameId gameId) { gameEndedOn_ = PropertyText(gameId); }

Json FirstToFiveTrackingValues::analyticsProperties() const {
    return {{"metagameType", NameOf(metagameType_)}, {"setupStarted", PropertyText(setupStarted_)},
        {"setupCompleted", PropertyText(setupCompleted_)},
        {"player1RoundsWon", PropertyText(player1RoundsWon_)},
        {"player2RoundsWon", PropertyText(player2RoundsWon_)},
        {"totalRoundsPlayed", PropertyText(totalRoundsPlayed_)}, {"gameEndedOn", gameEndedOn_}};
}

// The key of the property depends on the type too, not just its value.
static void TrackWithType(const std::string& eventName, MetagameType type) {
    using namespace MetagameTypeExtensions;
    AnalyticsManager::shared().TrackEvent(eventName, {{GetAnalyticsKey(type), GetAnalyticsValue(type)}});
}

void PartyMetagameAnalyticsTracker::TrackViewMetagame(MetagameType type) const {
    TrackWithType("party_view_metagame", type);
}

void PartyMetagameAnalyticsTracker::TrackStartMetagame(MetagameType type) {
    // A FirstToFive match starts from fresh counts, which replace any values still held.
    if (type == MetagameType::FirstToFive)
        activeMetagameTrackingValues_ = std::make_unique<FirstToFiveTrackingValues>(type);
    TrackWithType("party_start_metagame", type);
}

void PartyMetagameAnalyticsTracker::TrackQuitMetagame(GameId gameId) {
    if (!activeMetagameTrackingValues_) {
        Logger::LogError("Party metagame quit, but no active metagame tracker...skipping");
        return;
    }
    // The minigame must be noted before the end, which reads the values and then destroys them.
    activeMetagameTrackingValues_->SetMetagameExitAtGame(gameId);
    TrackEndMetagameAndReset("user_quit_" + PropertyText(gameId));
}

void PartyMetagameAnalyticsTracker::TrackEndMetagameAndReset(const std::string& reason) {
    if (!activeMetagameTrackingValues_) {
        Logger::LogError("Party metagame ended, but no active metagame tracker...skipping");
        return;
    }
    Json properties = activeMetagameTrackingValues_->analyticsProperties();
    // The values don't know why the match ended, so the reason joins their properties here.
    properties["gameEndedReason"] = reason;
    AnalyticsManager::shared().TrackEvent("party_end_metagame", properties);
    // From here on GetActiveTracker gives null, and a second end logs an error instead of sending
    // the event twice.
    activeMetagameTrackingValues_.reset();
}

} // namespace Bomblin
