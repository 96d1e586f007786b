/*
 * Lists the kinds of fitness move to watch for and declares their conversion to text.
 */
#pragma once

#include <string_view>

enum class FitnessMoveType {
    WalkWithArmSwing,
    JumpingJacks,
    Running,
    HighKnee,
    Squat,
    JumpComb,
    Punch,
    JumpRope,
    Jump,
    SquatJump,
};

namespace FitnessMoveTypeUtils {

std::string_view FitnessMoveTypeToString(FitnessMoveType type);

} // namespace FitnessMoveTypeUtils
