#include "Effects.h"

std::vector<Effect> RhythmEffects() {
    return {
        // name, loudness, recipe
    };
}
