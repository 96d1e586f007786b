#pragma once

#include <optional>
#include <string_view>
#include <vector>

// Every game, mode and party entry. Stored values and the backend know them by StringValue, which never
// changes.
enum class GameId {
    CrossTraining,
    OrderedReaction,
    Reaction,
    WhackAMole,
    HighKicks,
    VidirIrorPractice,
    TwoPlayerReaction,
    TwoPlayerOrderedReaction,
    ConeKnockout,
    HoleInAWall,
    ZedudeJump,
    LaserDodge,
    Music2D,
    FlappyJump,
    WhackAMole2P,
    Placeholder,
    Kungfu,
    Music3D,
    JambooParty,
    TwoPlayerEggDrop,
    ChopperRace,
    TwoPlayerDuckTheGoose,
    IceBreaker,
    TwoPlayerShakeItOff,
    Melodrix,
    VidirIrorPlayerVsComputer,
    VidirIrorPlayerVsPlayer,
    RocketWrangler,
    Skipnik,
    HolePatcher,
    SlapFish,
    CopyCat,
    FirstToFive,
    DirtyDigger,
    MiniGameCollection,
    NailedIt,
    Dribble,
    DribbleDoubleTarget,
    DribbleBallControl,
};

constexpr int gameIdCount = 39;

namespace GameIdMethods {

// For numbers that are no game: an empty text.
std::string_view StringValue(GameId id);
std::string_view DisplayName(GameId id);
std::string_view Name(GameId id); // that of the enumeration, by which stored maps know it

std::optional<GameId> StringToGameId(std::string_view value);
std::optional<GameId> FromName(std::string_view name);

bool IsTwoPlayerGame(GameId id);
bool IsJambooPartyMiniGame(GameId id);

// Games whose player set-up may be recorded.
const std::vector<GameId>& GetSetupRecordingSupportedGames();
bool IsSetupRecordingSupported(GameId id);

// The minigames of the party mode; no other game has any.
std::vector<GameId> AssociatedGameIds(GameId id);

} // namespace GameIdMethods
