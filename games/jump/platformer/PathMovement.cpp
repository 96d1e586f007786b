/*
 * Walks an offset along the points and places the object at its origin plus that offset. ResetPath
 * records the origin that MoveTo needs, so it has to come before Step. Of the engine's three
 * callbacks, the one that matches updateMode does the moving.
 */
#include "games/jump/platformer/PathMovement.h"

#include "engine/core/Time.h"
#include "engine/scene/SceneObject.h"

namespace Platformer {

void PathMovement::ResetPath() {
    if (points.empty())
        return;
    if (!origin_)
        origin_ = transform().localPosition();
    goal_ = 0;
    direction_ = 1;
    isEndReached_ = false;
    MoveTo(points.front().offset);
    waitSeconds_ = points.front().delay;
    goal_ = std::min(1, int(points.size()) - 1);
}

void PathMovement::StepIn(UpdateMode mode) {
    if (mode == updateMode)
        Step(mode == UpdateMode::PhysicsStep ? Time::physicsStepSeconds : Now().frameSeconds());
}

void PathMovement::Step(float seconds) {
    velocity_ = {0, 0};
    const bool isOver = isEndReached_ && cycleOption == CycleOption::OnlyOnce;
    if (!canMove || isOver || points.size() < 2)
        return;
    isEndReached_ = false;
    if (waitSeconds_ > 0) {
        waitSeconds_ -= seconds;
        return;
    }

    const glm::vec2 goal = points[std::size_t(goal_)].offset;
    // Stops exactly on the goal instead of passing it, and keeps a distance of zero away from
    // normalize below.
    if (glm::distance(goal, offset_) <= speed * seconds) {
        MoveTo(goal);
        Arrive();
        return;
    }
    velocity_ = glm::normalize(goal - offset_) * speed;
    MoveTo(offset_ + velocity_ * seconds);
}

void PathMovement::Arrive() {
    const int count = int(points.size());
    waitSeconds_ = points[std::size_t(goal_)].delay;
    if (cycleOption == CycleOption::Loop) {
        goal_ = (goal_ + 1) % count;
        return;
    }
    if (cycleOption == CycleOption::Random) {
        // Adds 1 to count - 1, so the point can't follow itself: with 4 points, goal 2 leads to 3,
        // 0 or 1.
        goal_ = (goal_ + 1 + int(Rng().Below(points.size() - 1))) % count;
        return;
    }

    if (goal_ == 0 || goal_ == count - 1) {
        // Turned even when the object stops here, so StopAtBounds heads back once canMove is set
        // again.
        direction_ = goal_ == 0 ? 1 : -1;
        isEndReached_ = cycleOption != CycleOption::BackAndForth;
        canMove = !isEndReached_;
    }
    goal_ += direction_;
}

// Offsets are world units, whatever the scale of the parent.
void PathMovement::MoveTo(glm::vec2 offset) {
    offset_ = offset;
    transform().SetLocalPosition(*origin_);
    transform().SetPosition(transform().position() + glm::vec3(offset, 0));
}

} // namespace Platformer
