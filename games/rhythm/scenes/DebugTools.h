#pragma once

#include "games/rhythm/scenes/Stage.h"
#include "games/rhythm/setup/GameSetupController.h"

namespace Rhythm {

// The developers' keys, and behind a small button their strip with the frame rate.
void AddDebugTools(const Stage& stage, GameSetupController& setup);

} // namespace Rhythm
