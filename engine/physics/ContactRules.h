#pragma once

#include "engine/physics/Solver.h"
#include "engine/scene/Layers.h"

#include <array>
#include <set>
#include <unordered_map>
#include <utility>

class Collider;

// What the solver asks while it works: who may meet, who is kept apart, and how. Notes what becomes of it.
class ContactRules : public b2ContactFilter, public b2ContactListener {
public:
    // Two colliders by their numbers, the lower first.
    using Pair = std::pair<unsigned, unsigned>;
    static Pair PairOf(const Collider& one, const Collider& other);

    struct Outcome {
        b2Vec2 relativeVelocity {0, 0}; // of the second fixture, before
        float impulses[b2_maxManifoldPoints] = {};
    };

    ContactRules();

    std::array<Layers, 32> touchedLayers; // by each layer
    std::set<Pair> ignored;

    void BeginStep() { outcomes_.clear(); }
    Outcome outcome(const b2Contact& contact) const;

private:
    bool ShouldCollide(b2Fixture* fixtureA, b2Fixture* fixtureB) override;
    void BeginContact(b2Contact* contact) override;
    void EndContact(b2Contact* contact) override;
    void PreSolve(b2Contact* contact, const b2Manifold* oldManifold) override;
    void PostSolve(b2Contact* contact, const b2ContactImpulse* impulse) override;

    std::unordered_map<const b2Contact*, Outcome> outcomes_; // of this step
    std::set<const b2Contact*> passing_;                     // through a platform from below
};

Collider& ColliderOf(const b2Fixture& fixture);
