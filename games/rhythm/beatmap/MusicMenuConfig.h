#pragma once

#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/beatmap/GameModeInfo.h"
#include "games/rhythm/beatmap/MusicCollection.h"
#include "games/rhythm/beatmap/MusicInfo.h"

#include <optional>
#include <string>

namespace Rhythm {

// What the menu or the previewer hands to a game scene.
struct GameplayConfig {
    MusicInfoPtr musicInfo;
    std::optional<std::string> beatmapInfoId; // none if the song has no beatmap for what was chosen
    GameModeInfoPtr gameModeInfo;
};

// What the music menu offers, and what was chosen there last.
struct MusicMenuConfig {
    MusicCollectionPtr catchMusicCollection;
    MusicCollectionPtr slashMusicCollection;
    BeatmapDifficulty lastSelectedDifficulty = BeatmapDifficulty::Easy;
    GameplayConfig lastGameplayConfig;

    MusicCollectionPtr GetCollectionByGameModeType(GameModeType type) const;
    void SetCollection(MusicCollectionPtr musicCollection, GameModeType type);
};

} // namespace Rhythm
