#pragma once

#include "engine/scene/Ref.h"
#include "games/rhythm/scenes/Stage.h"
#include "games/rhythm/setup/SlashActionSetupController.h"
#include "games/rhythm/setup/SlashPostSetupAnimationRunner.h"

namespace Rhythm {

// The three lanes, the strokes that play on them, and the camera's picture, which makes way for them.
struct SlashField {
    Ref<SlashPostSetupAnimationRunner> opening;
};
SlashField AddSlashField(Stage& stage);

SlashActionSetupController& AddPracticeNotes(const Stage& stage);

} // namespace Rhythm
