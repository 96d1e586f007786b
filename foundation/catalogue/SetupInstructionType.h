#pragma once

// How much of the players the camera must see in a game, as it is explained to them.
enum class SetupInstructionType { NotApplicable, HalfBody, FullBody };
