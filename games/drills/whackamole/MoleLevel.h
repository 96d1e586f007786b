#pragma once

#include "engine/scene/Template.h"

namespace WhackAMole {

class MoleCharacter;

struct MoleLevel {
    int completionScore = 0;   // at which the next level begins
    int numMolesMax = 0;       // up at once, but for those that are due in the same frame
    int maxPunitiveMoles = 2;  // with more than these up, only harmless ones come
    float respawnInterval = 0; // mean seconds until a hole is filled again
    float speed = 1;           // shortens that pause, and the time that moles stay
    std::vector<Template<MoleCharacter>> moles;
};

} // namespace WhackAMole
