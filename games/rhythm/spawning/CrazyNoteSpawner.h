/*
 * Adds to the shared spawning core what crazy notes need: their own time offset and a motion
 * detector.
 */
#pragma once

#include "engine/scene/Ref.h"
#include "games/rhythm/beatmap/NoteItem.h"
#include "games/rhythm/spawning/TargetGenerationCore.h"
#include "pose/motion/CrazyMotionDetector.h"

namespace Rhythm {

class CrazyNoteSpawner : public TargetGenerationCore {
public:
    // Passed on to each note as it is spawned.
    Ref<CrazyMotionDetector> crazyMotionDetector; // set by the scene

protected:
    double GetNoteSpawnTimeOffset(const NoteItem& noteItem) override;
    void SpawnNote(const NoteItem& noteItem) override;
};

} // namespace Rhythm
