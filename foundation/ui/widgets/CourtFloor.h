#pragma once

#include "engine/ui/Elements.h"

// What stands behind the splash and the home screen, so that one follows the other without a cut: the dark
// floor of a sports hall with its painted lines.
void AddCourtFloor(ElementParent parent);
