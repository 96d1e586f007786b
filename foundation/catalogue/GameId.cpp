/*
 * Holds the fixed facts about the games in one table and answers lookups from it. The number of a
 * GameId is the index of its row, so going from id to text is an array access, while going from
 * text to id is a search whose position is cast back. The order of the rows must therefore match
 * the enumeration in the header. The lists for set-up recording and for the party mode stand apart
 * from the table and are kept by hand.
 */
#include "foundation/catalogue/GameId.h"

#include <algorithm>
#include <iterator>

namespace {

enum class Players { One, Two };
enum class Kind { Game, PartyMiniGame };

// The defaults matter twice: rows may leave out the last two columns, and a Row without values is
// the answer for numbers that are no game.
struct Row {
    std::string_view name;
    std::string_view stringValue;
    std::string_view displayName;
    Players players = Players::One;
    Kind kind = Kind::Game;
};

using enum Players;
using enum Kind;

// A new game needs its row at the same position as its enumerator. The first text repeats the
// enumerator; the second need not resemble it, as quickMatch for FirstToFive shows.
constexpr Row rows[] = {
    {"CrossTraining", "crossTraining", "Box Attack"},
    {"OrderedReaction", "orderedReaction", "Reaction Flow"},
    {"Reaction", "reaction", "Reaction"},
    {"WhackAMole", "whackAMole", "Whack a Mole"},
    {"HighKicks", "highKicks", "High Kicks"},
    {"VidirIrorPractice", "vidirIrorPractice", "Space Pong Practice"},
    {"TwoPlayerReaction", "twoPlayerReaction", "Reaction 2P", Two},
    {"TwoPlayerOrderedReaction", "twoPlayerOrderedReaction", "Reaction Flow 2P", Two},
    {"ConeKnockout", "coneKnockoutV2", "ConeKnockout"},
    {"HoleInAWall", "holeInAWall", "Pose!"},
    {"ZedudeJump", "zedudeJump", "Bunny Hop"},
    {"LaserDodge", "laserDodge", "Laser Dodge"},
    {"Music2D", "music2d", "music2d (deprecated)"},
    {"FlappyJump", "flappyJump", "Starbloop"},
    {"WhackAMole2P", "whackAMole2P", "Whack a Mole 2P", Two},
    {"Placeholder", "placeholder", "placeholder (deprecated)"},
    {"Kungfu", "kungfu", "Kungfu"},
    {"Music3D", "music3d", "music3d (deprecated)"},
    {"JambooParty", "jambooParty", "Jamboo Party", One, PartyMiniGame},
    {"TwoPlayerEggDrop", "twoPlayerEggDrop", "Egg Drop 2P", Two, PartyMiniGame},
    {"ChopperRace", "chopperRace", "Chopper Race", One, PartyMiniGame},
    {"TwoPlayerDuckTheGoose", "twoPlayerDuckTheGoose", "Duck The Goose 2P", Two, PartyMiniGame},
    {"IceBreaker", "iceBreaker", "Ice Breaker", Two, PartyMiniGame},
    {"TwoPlayerShakeItOff", "twoPlayerShakeItOff", "Shake It Off 2P", One, PartyMiniGame},
    {"Melodrix", "melodrix", "Melodrix"},
    {"VidirIrorPlayerVsComputer", "vidirIrorPlayerVsComputer", "Space Pong Player vs Computer"},
    {"VidirIrorPlayerVsPlayer", "vidirIrorPlayerVsPlayer", "Space Pong Player vs Player", Two},
    {"RocketWrangler", "rocketWrangler", "Rocket Wrangler", Two, PartyMiniGame},
    {"Skipnik", "skipnik", "Skipnik"},
    {"HolePatcher", "holePatcher", "Hole Patcher", One, PartyMiniGame},
    {"SlapFish", "slapFish", "Slap Fish", Two, PartyMiniGame},
    {"CopyCat", "copyCat", "Copy Cat", Two, PartyMiniGame},
    {"FirstToFive", "quickMatch", "Quick Match"},
    {"DirtyDigger", "dirtyDigger", "Dirty Digger", Two, PartyMiniGame},
    {"MiniGameCollection", "miniGameCollection", "Mini Game Collection"},
    {"NailedIt", "nailedIt", "Nailed It", Two, PartyMiniGame},
    {"Dribble", "dribble", "Dribble"},
    {"DribbleDoubleTarget", "dribbleDoubleTarget", "DribbleDoubleTarget"},
    {"DribbleBallControl", "dribbleBallControl", "DribbleBallControl"},
};
// Catches a row too many or too few against gameIdCount, which is written by hand. Two rows in the
// wrong order would still pass.
static_assert(std::size(rows) == gameIdCount);

const Row& RowOf(GameId id) {
    // Static, because the function returns a reference to it.
    static constexpr Row none;
    // A negative number becomes a huge one when made unsigned, so the single comparison below
    // covers both ends: 38 is the last row, while 39 and -1 give none.
    const auto number = std::size_t(id);
    return number < std::size(rows) ? rows[number] : none;
}

// The caller picks the column through a member pointer. The match is exact, including case, and
// the first row wins, so texts within a searched column must be unique.
std::optional<GameId> FindBy(std::string_view Row::*column, std::string_view value) {
    const auto found =
        std::find_if(std::begin(rows), std::end(rows), [&](const Row& row) { return row.*column == value; });
    if (found == std::end(rows))
        return std::nullopt;
    // "reaction" is found in the third row, at distance 2, which is GameId::Reaction.
    return GameId(found - std::begin(rows));
}

} // namespace

namespace GameIdMethods {

// The views point to string literals, so callers may keep them.
std::string_view StringValue(GameId id) { return RowOf(id).stringValue; }
std::string_view DisplayName(GameId id) { return RowOf(id).displayName; }
std::string_view Name(GameId id) { return RowOf(id).name; }

std::optional<GameId> StringToGameId(std::string_view value) { return FindBy(&Row::stringValue, value); }
std::optional<GameId> FromName(std::string_view name) { return FindBy(&Row::name, name); }

bool IsTwoPlayerGame(GameId id) { return RowOf(id).players == Two; }
// JambooParty itself is marked with this kind as well, so the party mode also answers true.
bool IsJambooPartyMiniGame(GameId id) { return RowOf(id).kind == PartyMiniGame; }

const std::vector<GameId>& GetSetupRecordingSupportedGames() {
    using enum GameId;
    // Built on the first call and then shared, so the returned reference stays valid.
    static const std::vector<GameId> games {
        CrossTraining, WhackAMole, WhackAMole2P, HighKicks, ConeKnockout, HoleInAWall, LaserDodge};
    return games;
}

bool IsSetupRecordingSupported(GameId id) {
    const std::vector<GameId>& games = GetSetupRecordingSupportedGames();
    return std::find(games.begin(), games.end(), id) != games.end();
}

std::vector<GameId> AssociatedGameIds(GameId id) {
    using enum GameId;
    if (id != JambooParty)
        return {};
    // Not derived from the table: RocketWrangler and DirtyDigger are of the kind PartyMiniGame but
    // are not listed here.
    return {CopyCat, TwoPlayerDuckTheGoose, IceBreaker, HolePatcher, NailedIt, SlapFish, TwoPlayerShakeItOff,
        ChopperRace, TwoPlayerEggDrop};
}

} // namespace GameIdMethods
