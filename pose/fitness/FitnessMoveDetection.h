#pragma once

#include "pose/fitness/FitnessMoveType.h"

// A player has done the move once.
struct FitnessMoveDetection {
    FitnessMoveType type = FitnessMoveType::WalkWithArmSwing;
    int playerIndex = 0;
};
