#pragma once

#include "engine/scene/Template.h"

class GameTileDetailsView;

namespace DribbleDrill {

// The second landing view: a card for each of the games, with its best score.
Template<GameTileDetailsView> DribbleChoiceTemplate();

} // namespace DribbleDrill
