#pragma once // not used by the application yet

#include "engine/motion/TweenAnimation.h"

// Moves its object from where it stands through some points, at an even speed before the easing.
class TweenPath : public TweenAnimation {
public:
    TweenPath();

    std::vector<glm::vec3> waypoints; // local positions
    TweenOptions options;

private:
    std::shared_ptr<Tween> MakeTween();
};
