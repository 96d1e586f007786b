#pragma once

#include "engine/scene/Template.h"

class GameSetupView;

namespace Bomblin {

// The set-up of two players, without a countdown: a rule card counts down by itself, and a wheel waits.
Template<GameSetupView> PartySetupTemplate();

} // namespace Bomblin
