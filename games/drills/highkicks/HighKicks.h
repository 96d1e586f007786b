/*
 * Offers the kicking drill's description, or adds it to a catalogue.
 */
#pragma once

#include "games/drills/kit/Drill.h"

namespace HighKicks {

Drill HighKicksDrill();
void AddHighKicks(GameCatalogue& games);

} // namespace HighKicks
