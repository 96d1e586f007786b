#pragma once

#include "engine/physics/PoseInterpolation.h"
#include "engine/physics/Touching.h"
#include "engine/scene/Component.h"

#include <optional>

class b2Body;

enum class BodyType {
    Dynamic,   // falls, is pushed
    Kinematic, // moves as it is told, whatever is in its way
    Static,    // stands; is touched only by others that move
};

// Moves its object by the laws of physics, with all colliders on it and below. Setting the transform puts
// it somewhere else at once. Tells what any of its colliders touches.
class RigidBody : public Component, public Touching {
public:
    // All may change at any time.
    BodyType type = BodyType::Dynamic;
    float mass = 1;
    float gravityScale = 1;
    float drag = 0;
    float angularDrag = 0.05f;
    bool canTurn = true;
    bool isFast = false; // meets also what it would jump over in a step, if that moves

    glm::vec2 velocity() const;
    void SetVelocity(const glm::vec2& velocity);
    float angularVelocity() const; // degrees a second, counter-clockwise
    void SetAngularVelocity(float degrees);
    void Stop();

    void AddForce(const glm::vec2& force); // for one step
    void AddImpulse(const glm::vec2& impulse);
    void AddImpulseAt(const glm::vec2& impulse, const glm::vec2& worldPoint);
    void AddAngularImpulse(float impulse);

    // Gets there within the next step, and carries along what rests on it.
    void MoveTo(const glm::vec2& position) { destination_ = position; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Physics;
    friend class Collider;
    friend class Joint;

    bool IsKinematic() const { return type != BodyType::Dynamic; } // moved by us, not by the solver

    void Update(); // brings the solver up to date
    void ApplyMass();
    void BeginStep();
    void EndStep();
    void MoveTransform();
    void FollowTransform();
    glm::vec3 transformPose() const; // x, y, degrees
    void ShowBetweenSteps(float stepsBack);
    void PutBack() { interpolation_.PutBack(transform()); }

    b2Body* body_ = nullptr; // while we are enabled
    glm::vec2 velocity_ {0}; // without a body, and of one that we lead
    float angularVelocity_ = 0;
    std::optional<glm::vec2> destination_;
    glm::vec2 startPosition_ {0}; // of the step
    float startAngle_ = 0;
    unsigned version_ = 0; // of the transform
    glm::vec3 pose_ {0};   // of the transform, when the solver last agreed with it
    PoseInterpolation interpolation_;

    struct Settings {
        BodyType type = BodyType::Dynamic;
        float mass = 0;
        bool canTurn = true;

        bool operator==(const Settings&) const = default;
    };
    Settings applied_;
};
