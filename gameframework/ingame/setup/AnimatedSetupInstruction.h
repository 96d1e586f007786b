#pragma once

#include "engine/scene/Component.h"

#include <memory>

class ActivityBase;

namespace Bomblin::Landing {

// Shows the rule of a game that has moving pictures of it.
class AnimatedSetupInstruction : public Component {
public:
    std::shared_ptr<ActivityBase> game;
    float animationDuration = 5; // seconds until it goes
};

} // namespace Bomblin::Landing
