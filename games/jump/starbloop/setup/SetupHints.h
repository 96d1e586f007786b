#pragma once

#include "engine/render/components/SpriteRenderer.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "games/jump/starbloop/Bird.h"

#include <vector>

namespace FlappyJump {

// A patch on the ground that shows where a missing player should stand.
class GroundSetupHint : public Component {
public:
    void Follow(Bird& bird);
};

// Chevrons over a flyer that ask for a jump, until it has come.
class SetupArrow : public Component {
public:
    float animationDuration = 0.3f; // of its fade
    std::vector<Ref<SpriteRenderer>> children;

    void Follow(Bird& bird);

private:
    void FadeAway();
};

} // namespace FlappyJump
