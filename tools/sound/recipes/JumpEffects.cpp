#include "Effects.h"

std::vector<Effect> JumpEffects() {
    return {
        // name, loudness, recipe
    };
}
