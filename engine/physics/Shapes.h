#pragma once

#include "engine/physics/Outline.h"

#include <memory>
#include <vector>

class b2Shape;

// What the solver takes for an outline; nothing for one that is too small. Its lines meet no other lines,
// so those of triggers get a thickness.
std::vector<std::unique_ptr<b2Shape>> ShapesOf(const Outline& outline, bool isTrigger);
