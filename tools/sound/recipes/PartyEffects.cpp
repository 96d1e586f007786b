#include "Effects.h"

std::vector<Effect> PartyEffects() {
    return {
        // name, loudness, recipe
    };
}
