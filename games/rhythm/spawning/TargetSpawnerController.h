#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/beatmap/BeatmapParser.h"
#include "games/rhythm/beatmap/MusicInfo.h"
#include "games/rhythm/beatmap/NoteItem.h"
#include "games/rhythm/spawning/TargetGenerationCore.h"

#include <optional>
#include <string>
#include <vector>

namespace Rhythm {

// Reads the beatmap of a play, and deals its notes to the spawners.
class TargetSpawnerController : public Component {
public:
    // Set by the scene
    BeatmapParser::BeatmapParerConfig config;
    std::vector<Ref<TargetGenerationCore>> spawners;

    // Throws what the parser throws.
    void SetMusicInfoAndBeatmapId(
        const MusicInfo& musicInfo, const std::optional<std::string>& beatmapInfoId);
    void LoadBeatmapToSpawners(const std::vector<NoteItem>& notes);
    int GetTotalNotes() const { return totalNotes_; }

    void OnGameStart();
    void OnGameEnd();

private:
    void LoadBeatmaps(const BeatmapInfo& beatmap);

    BeatmapParser parser_;
    int totalNotes_ = 0;
};

} // namespace Rhythm
