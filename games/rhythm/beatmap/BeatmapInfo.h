#pragma once

#include <functional>
#include <string>

namespace Rhythm {

enum class BeatmapDifficulty { Easy, Hard };
enum class GameModeType { Slash, Catch };

// A text that is read when it is needed. Empty if there is none.
using TextAsset = std::function<std::string()>;

// One playable beatmap of a song.
struct BeatmapInfo {
    std::string id; // within its song
    std::string name;
    TextAsset baseBeatmap;   // for Catch
    TextAsset strokeBeatmap; // for Slash
    BeatmapDifficulty beatmapDifficulty = BeatmapDifficulty::Easy;
    int beatmapDifficultyLevel = 0; // its stars
    GameModeType gameModeType = GameModeType::Slash;
};

} // namespace Rhythm
