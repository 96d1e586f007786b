/*
 * Brings sessions from the device and from the backend into one form, JumpLevelRecord, so that
 * both can be compared and reported alike. The rest turns such a record into analytics properties
 * or a text to show.
 */
#include "games/jump/bunnyhop/levels/JumpLevelRecords.h"

#include "engine/text/TimeText.h"
#include "games/jump/bunnyhop/levels/BunnyHopTheme.h"

namespace BunnyHop {

std::optional<BunnyHopEndCause> StringToJumpEndCause(std::string_view text) {
    using enum BunnyHopEndCause;
    // Compares with the text that StringValue gives, so reading and writing can't drift apart. A
    // new cause must be added to this list, or its text would not be recognized.
    for (const BunnyHopEndCause cause : {Unknown, Finished, RanOutOfTime, ManualStop})
        if (StringValue(cause) == text)
            return cause;
    return std::nullopt;
}

JumpLevelRecord FromLocalSession(const Session& session) {
    return {.score = session.score,
        .fruit = float(session.fruits),
        .stars = session.stars,
        .duration = session.duration,
        .endCause = session.endCause};
}

// The optional numbers are converted to float to match a local session. An end cause that matches
// no name becomes Unknown rather than failing the whole record.
JumpLevelRecord FromParseSession(const IGameSessionTileInfo& node) {
    return {.score = float(node.score.value_or(0)),
        .fruit = float(node.fruits.value_or(0)),
        .stars = float(node.stars.value_or(0)),
        .duration = float(node.duration.value_or(0)),
        .endCause = StringToJumpEndCause(node.endCause.value_or("")).value_or(BunnyHopEndCause::Unknown)};
}

Json GetAnalyticsProperties(const JumpLevelRecord& record) {
    return {{"fruits", record.fruit}, {"stars", record.stars}, {"duration", record.duration},
        {"bunny_hop_completed", record.completed()}, {"end_cause", StringValue(record.endCause)}};
}

std::string FormattedCompletionTime(const JumpLevelRecord& record) {
    // The cast drops the fraction: 83.9 seconds become 83 and read as 01:23.
    return MinutesText(std::chrono::seconds(int(record.duration)));
}

} // namespace BunnyHop
