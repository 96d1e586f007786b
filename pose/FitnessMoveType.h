/*
 * Names the fitness moves, of which a setting holds one.
 */
#pragma once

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
