#include "Effects.h"

std::vector<Effect> DrillEffects() {
    return {
        // name, loudness, recipe
    };
}
