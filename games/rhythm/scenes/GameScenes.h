#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/Elements.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/setup/SetupReadyEffectController.h"

#include <string>

namespace Rhythm {

void BuildSlashScene(SceneObject& scene);
void BuildCatchScene(SceneObject& scene);

// A drawn player plays one song, again and again.
struct DemoOptions {
    GameModeType mode = GameModeType::Slash;
    std::string songId = "kitchen-parade";
    BeatmapDifficulty difficulty = BeatmapDifficulty::Hard;
    double startTime = 21.5; // shortly before the song gets loud
};
SceneObject::Fill DemoScene(const DemoOptions& options);

SetupReadyEffectController& AddReadyEffect(ElementParent parent);

} // namespace Rhythm
