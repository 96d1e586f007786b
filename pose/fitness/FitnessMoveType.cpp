/*
 * Gives the name of a move type, or "Unknown" outside the range it checks.
 */
#include "pose/fitness/FitnessMoveType.h"

#include "engine/core/Names.h"

std::string_view FitnessMoveTypeUtils::FitnessMoveTypeToString(FitnessMoveType type) {
    const bool hasName = type >= FitnessMoveType::WalkWithArmSwing && type <= FitnessMoveType::Jump;
    return hasName ? NameOf(type) : "Unknown";
}
