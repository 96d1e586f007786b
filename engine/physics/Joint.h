#pragma once

#include "engine/physics/RigidBody.h"

#include <memory>

class b2Joint;
struct b2JointDef;

// Holds the body on its object, or the nearest above, to another body, or to a point of the world. Springs,
// hinges and welds derive from it. Works while both bodies are there and enabled.
class Joint : public Component {
public:
    // Set by the scene
    Ref<RigidBody> connectedBody;  // none: the world
    glm::vec2 anchor {0};          // where it holds our body, seen from that
    glm::vec2 connectedAnchor {0}; // where it holds the other, seen from there
    bool doBodiesTouch = false;

    // What it takes to hold them, in this step.
    glm::vec2 reactionForce() const;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

    // What the solver makes it of, and how it is set before each step.
    virtual std::shared_ptr<b2JointDef> Define(b2Body& own, b2Body& other) const = 0;
    virtual void Adjust(b2Joint& joint) const = 0;

private:
    friend class Physics;

    void Update();
    bool IsHolding(const RigidBody& body) const;
    void Release();

    Ref<RigidBody> ownBody_;
    Ref<RigidBody> heldBody_;
    bool isHeldByBody_ = false; // and not by the world
    b2Joint* joint_ = nullptr;
};
