/*
 * Creates the record of a played game and turns it into properties for analytics. Which fields are
 * reported depends on the game; one without a branch here reports its local id alone.
 */
#include "foundation/session/Session.h"

#include "engine/core/Names.h"
#include "engine/core/ProcessValue.h"
#include "foundation/common/RandomUtils.h"

// Lives outside any Session, so the platformer's counts are shared by all sessions and stay until
// they are set again.
static ProcessValue<Json> gameplayAnalyticsProperties;

Json& BunnyHop::GameplayAnalyticsProperties() { return *gameplayAnalyticsProperties; }

Session::Session(GameId playedGame, DateTime start, bool isRecorded)
    : localId(RandomUtils::NewParseLocalId()), gameId(playedGame), startTime(start), hasVideo(isRecorded) {}

Json Session::analyticsProperties() const {
    Json properties {{"local_id", localId}};
    if (gameId == GameId::VidirIrorPlayerVsPlayer) {
        properties["is_opponent_replaced_by_computer"] = isOpponentReplacedByComputer;
        properties["vidir_iror_game_mode"] = NameOf(vidirIrorGameMode);
    } else if (gameId == GameId::ZedudeJump) {
        properties["level_path"] = levelPath;
        properties["bunny_hop_duration"] = duration;
        properties["stars"] = stars;
        properties["fruits"] = fruits;
        properties["end_cause"] = NameOf(endCause);
        // Null until the platformer has set it, hence the check. Counted values replace fields of
        // the same name above.
        if (const Json& counted = BunnyHop::GameplayAnalyticsProperties(); counted.is_object())
            properties.update(counted);
    }
    return properties;
}
