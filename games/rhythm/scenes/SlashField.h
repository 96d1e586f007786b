#pragma once

#include "engine/scene/Ref.h"
#include "engine/ui/ShapeImage.h"
#include "games/rhythm/scenes/Stage.h"
#include "games/rhythm/setup/SlashActionSetupController.h"
#include "games/rhythm/setup/SlashPostSetupAnimationRunner.h"

#include <array>

namespace Rhythm {

// The three lanes, the strokes that play on them, and the camera's picture, which makes way for them.
struct SlashField {
    Ref<SlashPostSetupAnimationRunner> opening;
    std::array<Ref<ShapeImage>, 3> stations; // on the line, from the left
};
SlashField AddSlashField(Stage& stage);

SlashActionSetupController& AddPracticeNotes(const Stage& stage);

} // namespace Rhythm
