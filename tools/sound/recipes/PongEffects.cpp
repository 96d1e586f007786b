#include "Effects.h"

std::vector<Effect> PongEffects() {
    return {
        // name, loudness, recipe
    };
}
