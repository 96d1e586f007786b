#pragma once

#include "engine/scene/SceneObject.h"
#include "games/party/scores/HealthBarController.h"
#include "games/party/scores/JambooPartyScoreController.h"

namespace Bomblin {

// A player's score in their colour, in their upper corner of the picture.
JambooPartyScoreController& AddScorePill(SceneObject& parent, int playerIndex);

// Adds a bar to that pill, for the games in which lives are lost.
enum class HealthBarPlace { BesideNumber, BelowNumber }; // the pill stays narrow with the second
HealthBarController& AddHealthBar(
    JambooPartyScoreController& score, int playerIndex, HealthBarPlace place = HealthBarPlace::BesideNumber);

} // namespace Bomblin
