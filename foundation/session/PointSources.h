#pragma once

#include "engine/scene/Component.h"
#include "foundation/common/AsyncMessageBroker.h"

// Whoever keeps the score or the health of a game derives from these, so that others can follow it without
// knowing the game. Each publishes how much was won (or lost, below 0).

class ScoreSource : public Component {
public:
    AsyncMessageBroker<int> onScoreUpdated;
};

class HealthSource : public Component {
public:
    AsyncMessageBroker<int> onHealthUpdated;
};
