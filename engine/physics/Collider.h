#pragma once

#include "engine/physics/Outline.h"
#include "engine/physics/Touching.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"

class RigidBody;
class b2Body;
class b2Fixture;

// A form that others can touch. It belongs to the RigidBody on its object or the nearest parent. Without
// one it stands still, until its transform moves it; from then on it also meets others that stand still.
//
// All fields may change at any time, and act in the next physics step. Lengths are scaled with the object.
class Collider : public Component, public Touching {
public:
    Collider();

    bool isTrigger = false; // others pass through it, and both notice
    float friction = 0.4f;
    float bounciness = 0;
    bool isOneWay = false;  // solid only for what comes from above
    float surfaceSpeed = 0; // like a belt: carries what rests on it to the right

    glm::vec2 offset() const { return offset_; }
    void SetOffset(const glm::vec2& offset);

    const Ref<RigidBody>& body() const { return rigidBody_; }

    // As it stands now, in world units.
    Rect bounds() const;
    glm::vec2 ClosestPoint(const glm::vec2& point) const; // the point itself if it is inside
    bool Contains(const glm::vec2& point) const { return ClosestPoint(point) == point; }

protected:
    // In the object's own coordinates, without the offset.
    virtual std::vector<Outline> outlines() const = 0;
    void NoteNewForm() { isFormNew_ = true; }

    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Physics;
    friend class RigidBody;
    friend class ContactRules;
    friend class Touches;

    // Where a body has our origin and the ends of our axes.
    struct Place {
        glm::vec2 origin {0};
        glm::vec2 right {0};
        glm::vec2 up {0};
    };

    std::vector<Outline> worldOutlines() const;
    bool CanPush() const; // and be pushed

    void Update(); // brings the solver up to date
    void Detach();
    void Refilter() const; // who may meet whom has changed
    b2Body& PlaceStandingBody();
    Place PlaceIn(const b2Body& body) const;
    void MakeFixtures(b2Body& body, const Place& place);
    void DestroyFixtures();
    void KeepMass();

    const unsigned number_; // for an order that is the same in every run
    glm::vec2 offset_ {0};

    Ref<RigidBody> rigidBody_;
    b2Body* standingBody_ = nullptr; // in its stead
    bool wasEverMoved_ = false;
    std::vector<b2Fixture*> fixtures_;

    // What the fixtures were made for
    bool isAttached_ = false;
    bool isFormNew_ = true;
    bool wasTrigger_ = false;
    Layers layer_ = 0;
    unsigned version_ = 0; // of the transform
    Place place_;
};
