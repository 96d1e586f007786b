#pragma once

#include "engine/async/Event.h"
#include "engine/scene/Ref.h"
#include "games/rhythm/beatmap/NoteItem.h"
#include "games/rhythm/notes/HoldNote.h"
#include "games/rhythm/notes/LaneNote.h"
#include "games/rhythm/notes/TargetEffectPlayer.h"
#include "games/rhythm/spawning/TargetGenerationCore.h"

namespace Rhythm {

// Spawns notes that travel along a lane. The bar is where this object stands.
class TargetLane : public TargetGenerationCore {
public:
    // Set by the scene
    float laneLength = 5.5f;
    float noteMoveSpeed = 2;
    glm::vec3 noteMoveDirection {-1, 0, 0};
    Ref<TargetEffectPlayer> effectPlayer;

    Event<NoteItem> noteSpawned;

protected:
    double GetNoteSpawnTimeOffset(const NoteItem&) override { return laneLength / noteMoveSpeed; }
    void SpawnNote(const NoteItem& noteItem) override;

private:
    Ref<LaneNote> SpawnLaneNote(const NoteItem& noteItem, double currentTime);
    Ref<HoldNote> SpawnHoldNote(const NoteItem& noteItem);

    Ref<HoldNote> latestHoldNoteForAssociation_;
};

} // namespace Rhythm
