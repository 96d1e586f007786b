#pragma once

#include "engine/physics3d/Collider3D.h"
#include "engine/render/Camera.h"

#include <map>
#include <memory>
#include <optional>

class CollisionWorld;

struct RayHit3D {
    Ref<Collider3D> collider;
    glm::vec3 point {0};
    glm::vec3 normal {0};
    float distance = 0;
};

// The triggers in space of the World, and rays through them. Nothing falls or bounces here: bodies that do
// move in one plane, and belong to Physics.
class Physics3D {
public:
    static Physics3D& Current();

    Physics3D();
    ~Physics3D();

    // The nearest collider on the way, as they stand now: `CastRay(camera.RayThrough(pointer))`.
    std::optional<RayHit3D> CastRay(const Ray& ray, float maximumDistance = 1000, Layers layers = allLayers);

private:
    friend class Collider3D;

    using Pair =
        std::pair<unsigned, unsigned>; // by their numbers, for an order that is the same in every run
    struct Overlap {
        Ref<Collider3D> one;
        Ref<Collider3D> other;
    };
    using Notice = Event<Ref<Collider3D>> Collider3D::*;

    void Add(Collider3D& collider);
    void Remove(Collider3D& collider);
    void UpdateCollisionWorld();
    std::map<Pair, Overlap> FindOverlaps();
    void Step();
    static void Tell(const Overlap& overlap, Notice notice);

    std::unique_ptr<CollisionWorld> world_;
    std::map<unsigned, Collider3D*> colliders_; // all that are enabled
    unsigned lastNumber_ = 0;
    std::map<Pair, Overlap> overlaps_; // of which the colliders have been told
    Lifetime lifetime_;
};
