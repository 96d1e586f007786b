/*
 * Splits a beatmap's notes by lane among the spawners, then starts and stops these together.
 * Loading comes before OnGameStart, as Play only rewinds and walks the list a spawner already
 * holds.
 */
#include "games/rhythm/spawning/TargetSpawnerController.h"

#include "engine/core/Log.h"

namespace Rhythm {

void TargetSpawnerController::SetMusicInfoAndBeatmapId(
    const MusicInfo& musicInfo, const std::optional<std::string>& beatmapInfoId) {
    // LoadBeatmapToSpawners only adds to the total, so it starts from 0 here, and remains 0
    // without a beatmap.
    totalNotes_ = 0;
    if (const BeatmapInfo* beatmap = musicInfo.BeatmapInfoById(beatmapInfoId))
        LoadBeatmaps(*beatmap);
    else
        Log(LogLevel::Warning, "No beatmap");
}

void TargetSpawnerController::LoadBeatmaps(const BeatmapInfo& beatmap) {
    parser_.SetConfig(config);
    if (beatmap.baseBeatmap)
        LoadBeatmapToSpawners(parser_.LoadBeatmap(beatmap.baseBeatmap(), false));
    if (beatmap.strokeBeatmap)
        LoadBeatmapToSpawners(parser_.LoadBeatmap(beatmap.strokeBeatmap(), true));
}

void TargetSpawnerController::LoadBeatmapToSpawners(const std::vector<NoteItem>& notes) {
    for (const Ref<TargetGenerationCore>& spawner : spawners) {
        std::vector<NoteItem> ofLane;
        // Keeps the order of the list, on which the spawner's walk depends. A note whose lane has
        // no spawner is dropped and not counted.
        for (const NoteItem& note : notes)
            if (note.targetLane == spawner->laneIndex)
                ofLane.push_back(note);
        totalNotes_ += int(ofLane.size());
        spawner->LoadNotes(std::move(ofLane));
    }
}

void TargetSpawnerController::OnGameStart() {
    for (const Ref<TargetGenerationCore>& spawner : spawners)
        spawner->Play();
}

void TargetSpawnerController::OnGameEnd() {
    for (const Ref<TargetGenerationCore>& spawner : spawners)
        spawner->ResetState();
}

} // namespace Rhythm
