#pragma once

#include "games/drills/reaction/ReactionDrillConfig.h"

namespace DribbleDrill {

// Here `persistantDoubleTargetLevel` does what its name says: from there on every round has two to hit.
struct DribbleDrillConfig : Reaction::ReactionDrillConfig {
    bool hitByBall = false; // and by nothing else; the targets are low then
    bool showBallHintBox = false;
    int persistantAvoidTargetLevel = 1; // from here on, every round with one to hit has one to avoid
};

} // namespace DribbleDrill
