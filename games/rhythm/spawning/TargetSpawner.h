#pragma once

#include "engine/scene/Ref.h"
#include "games/rhythm/beatmap/NoteItem.h"
#include "games/rhythm/notes/InPlaceNote.h"
#include "games/rhythm/notes/TargetEffectPlayer.h"
#include "games/rhythm/spawning/TargetGenerationCore.h"

namespace Rhythm {

// Spawns notes that appear where this object stands.
class TargetSpawner : public TargetGenerationCore {
public:
    Ref<TargetEffectPlayer> effectPlayer; // set by the scene

protected:
    double GetNoteSpawnTimeOffset(const NoteItem& noteItem) override {
        return FadeInDurationOf<InPlaceNote>(noteItem);
    }
    void SpawnNote(const NoteItem& noteItem) override;
};

} // namespace Rhythm
