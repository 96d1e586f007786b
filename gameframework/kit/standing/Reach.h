#pragma once

#include "gameframework/kit/MovingAverage.h"

#include <glm/glm.hpp>

class Pose;

// Places what a game puts around a player, and spreads it for who stands nearer to the camera than usual. So
// hands have the same ways there, and touch nothing on them or at rest.
class Reach {
public:
    void Add(const Pose& pose, float frameHeight);

    // How large the player looks, to an adult at the usual distance. 0 until one was seen.
    float Size() const;

    // For a place that is right at the usual distance, beside a player whose middle is at that x.
    glm::vec3 Place(const glm::vec3& usual, float middle) const;

    // For what players run to: so far from the middle of the picture, but no longer a way for those who stand
    // farther off, where the picture is wider.
    float Run(float usual) const;

private:
    MovingAverage distance_ {16};
};
