#pragma once

// How much of the player the camera has to see.
enum class SetupInstructionType { NotApplicable, HalfBody, FullBody };
