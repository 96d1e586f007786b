#pragma once

#include "engine/core/Random.h"
#include "engine/scene/Component.h"

#include <optional>
#include <vector>

namespace Platformer {

// Moves its object from point to point at an even speed.
class PathMovement : public Component {
public:
    enum class CycleOption {
        BackAndForth,
        Loop,         // from the last point on to the first
        OnlyOnce,     // rests at the last point
        StopAtBounds, // rests at either end; goes back when it may move again
        Random,       // to any other point
    };
    enum class UpdateMode { Frame, PhysicsStep, LateFrame };

    struct Point {
        glm::vec2 offset {0}; // from the origin
        float delay = 0;      // seconds to wait there
    };

    // Set by the scene
    std::vector<Point> points;
    CycleOption cycleOption = CycleOption::BackAndForth;
    float speed = 1;
    UpdateMode updateMode = UpdateMode::Frame;

    bool canMove = true;

    bool isEndReached() const { return isEndReached_; }
    glm::vec2 velocity() const { return velocity_; }
    glm::vec2 offset() const { return offset_; } // from the origin

    // Back to the first point. The origin is where the object is at the first reset after it was forgotten.
    void ResetPath();
    void ForgetOrigin() { origin_.reset(); }

protected:
    void OnStart() override { ResetPath(); }
    void OnFrame() override { StepIn(UpdateMode::Frame); }
    void OnPhysicsStep() override { StepIn(UpdateMode::PhysicsStep); }
    void OnLateFrame() override { StepIn(UpdateMode::LateFrame); }

    virtual void Step(float seconds);

private:
    void StepIn(UpdateMode mode);
    void Arrive();
    void MoveTo(glm::vec2 offset);

    std::optional<glm::vec3> origin_; // within the parent, which may scroll
    glm::vec2 offset_ {0};
    glm::vec2 velocity_ {0};
    int goal_ = 0;
    int direction_ = 1;
    float waitSeconds_ = 0;
    bool isEndReached_ = false;
};

} // namespace Platformer
