#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <glm/glm.hpp>

class HittableTarget;

// Plays the drills by itself. It sees where targets are, and moves the hands of a virtual player there; all
// the rest is as with people, from the camera through the network to the hit. For tests, and for videos that
// show how a game goes.
class DemoPlayer : public Component {
public:
    int playerIndex = 0;
    float secondsToReact = 0.3f;

protected:
    void OnStart() override;

private:
    void Look(glm::vec2 pictureSize) const;
    Ref<HittableTarget> NextTarget() const;
};
