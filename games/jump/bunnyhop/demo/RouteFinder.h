#pragma once

#include "engine/core/Rect.h"
#include "games/jump/platformer/Character.h"
#include "games/jump/platformer/CharacterController.h"

#include <optional>
#include <vector>

namespace BunnyHop {

class JumpLevelGrid;

// Finds a way up a level as a player would: it looks at the lowest item that is still there, and takes the
// hop that leads nearest to it.
class RouteFinder {
public:
    struct Advice {
        float x = 0; // where to steer the hero
        bool shouldJump = false;
    };

    float edgeMargin = 0.1f; // how far from the ends of a ledge to stay, if possible

    // For every frame. `jumpDelay` is the time from the advice to jump until the hero leaves the ground.
    Advice Advise(JumpLevelGrid& level, const Platformer::Character& hero, float jumpDelay);

private:
    struct Ledge {
        Rect box;
        float speed = 0;                 // sideways
        float wayLeft = 0, wayRight = 0; // until it turns round
        float margin = 0;

        float top() const { return box.max.y; }
        float ShiftAfter(float seconds) const;
        float Nearest(float x, float secondsLater = 0) const; // where one stands safely
    };

    struct Hop {
        float takeOff = 0;
        float landing = 0;
        float height = 0; // of the ledge that it leads to
        float cost = 0;
    };

    void LookAt(JumpLevelGrid& level, glm::vec2 feet);
    void KeepFromEdges(float margin);
    Advice AdviseOnTheGround(glm::vec2 feet, float jumpHeight, float jumpDelay);
    float AdviseInTheAir(glm::vec2 feet, const Platformer::CharacterController& controller);
    std::optional<Hop> BestHop(const Ledge& from, glm::vec2 feet, float jumpHeight, float jumpDelay) const;
    bool IsBlocked(const Hop& hop, float floor) const;

    std::vector<Ledge> ledges_;
    std::vector<Rect> blocks_;
    glm::vec2 goal_ {0};
    std::optional<Hop> hop_; // that is under way
    double hopStart_ = 0;    // game seconds
    bool hasLeft_ = false;
};

} // namespace BunnyHop
