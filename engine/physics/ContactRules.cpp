/*
 * Answers the solver's callbacks from the colliders behind the fixtures. Pairs are filtered first;
 * when two solid fixtures begin to touch, it is decided once whether a one-way platform lets the
 * other through. Before each solving the surface values are set, and afterwards the impulses are
 * added up. The decision in passing_ lasts as long as the contact, while outcomes_ is emptied by
 * BeginStep and describes a single step.
 */
#include "engine/physics/ContactRules.h"

#include "engine/core/Time.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <bit>
#include <cmath>

// Works only for fixtures whose user data holds the address of a Collider, as MakeFixtures sets
// it.
Collider& ColliderOf(const b2Fixture& fixture) {
    return *reinterpret_cast<Collider*>(const_cast<b2Fixture&>(fixture).GetUserData().pointer);
}

ContactRules::ContactRules() { touchedLayers.fill(allLayers); }

// Sorting makes (7, 3) and (3, 7) the same key. Given a list, minmax returns values and not
// references, so nothing dangles.
ContactRules::Pair ContactRules::PairOf(const Collider& one, const Collider& other) {
    return std::minmax({one.number_, other.number_});
}

ContactRules::Outcome ContactRules::outcome(const b2Contact& contact) const {
    const auto found = outcomes_.find(&contact);
    return found == outcomes_.end() ? Outcome() : found->second;
}

bool ContactRules::ShouldCollide(b2Fixture* fixtureA, b2Fixture* fixtureB) {
    const Collider& a = ColliderOf(*fixtureA);
    const Collider& b = ColliderOf(*fixtureB);
    const Layers layer = a.object().layer;
    // The lowest bit of the layer picks the row: 8 gives row 3. Zero has to be caught first, as it
    // would give an index past the end. Only the row of the first is asked, so the table must be
    // symmetric.
    if (!layer || !(touchedLayers[std::size_t(std::countr_zero(layer))] & b.object().layer))
        return false;
    // A standing body that was moved is dynamic for the solver, yet two such colliders meet only
    // if one is a trigger.
    const bool canMeet = a.isTrigger || b.isTrigger || a.CanPush() || b.CanPush();
    return canMeet && !ignored.contains(PairOf(a, b));
}

static b2Vec2 RelativeVelocity(const b2Contact& contact) {
    const b2Body* a = contact.GetFixtureA()->GetBody();
    const b2Body* b = contact.GetFixtureB()->GetBody();
    return b->GetLinearVelocity() - a->GetLinearVelocity();
}

// Whether the other one comes from anywhere but above. `direction` is 1 if the platform is the first one.
static bool PassesThrough(const b2Contact& contact, const b2Fixture& platform, float direction) {
    b2WorldManifold manifold;
    contact.GetWorldManifold(&manifold);
    const b2Vec2 up = platform.GetBody()->GetWorldVector({0, 1});
    // The normal points from the first fixture to the second, and the velocity is that of the
    // second against the first. The sign turns both to run away from the platform. Above 0.5 means
    // within 60 degrees of its own up direction.
    const bool isAbove = direction * b2Dot(manifold.normal, up) > 0.5f;
    const bool isRising = direction * b2Dot(RelativeVelocity(contact), up) > 0.01f;
    return !isAbove || isRising;
}

void ContactRules::BeginContact(b2Contact* contact) {
    const b2Fixture& a = *contact->GetFixtureA();
    const b2Fixture& b = *contact->GetFixtureB();
    if (a.IsSensor() || b.IsSensor())
        return;
    // Decided only here, so a body halfway through is not caught when it slows down.
    if ((ColliderOf(a).isOneWay && PassesThrough(*contact, a, 1))
        || (ColliderOf(b).isOneWay && PassesThrough(*contact, b, -1)))
        passing_.insert(contact);
}

// A later contact may get the same address and would otherwise pass through too.
void ContactRules::EndContact(b2Contact* contact) { passing_.erase(contact); }

// Slower contacts do not bounce. The solver's own threshold is meant for metres, and our picture is 2 units
// high. Against gravity the threshold is higher: the solver also reflects what gravity adds within the step,
// so hops at pull / (1 - restitution) would never die down.
static float RestitutionThreshold(const b2Contact& contact) {
    constexpr float slowestBounce = 0.1f;
    constexpr float highestThreshold = 1;
    const auto gravityOn = [](const b2Body& body) {
        return (body.GetType() == b2_dynamicBody ? body.GetGravityScale() : 0)
            * body.GetWorld()->GetGravity();
    };
    // Two bodies that fall alike cancel out here, which leaves only the slowest bounce.
    const b2Vec2 gravity =
        gravityOn(*contact.GetFixtureB()->GetBody()) - gravityOn(*contact.GetFixtureA()->GetBody());
    b2WorldManifold manifold;
    contact.GetWorldManifold(&manifold);
    const float pull = std::max(-b2Dot(gravity, manifold.normal), 0.0f) * Time::physicsStepSeconds;
    const float loss = 1 - contact.GetRestitution();
    // A pull of 0.2 at restitution 0.5 gives 0.1 + 0.4 = 0.5; at 0.9 it would be 2.1 and is cut to
    // 1. Without loss the division is skipped.
    return std::min(slowestBounce + (loss > 0 ? pull / loss : pull), highestThreshold);
}

void ContactRules::PreSolve(b2Contact* contact, const b2Manifold*) {
    const Collider& a = ColliderOf(*contact->GetFixtureA());
    const Collider& b = ColliderOf(*contact->GetFixtureB());
    // The solver enables a contact again in each step, so this has to be repeated.
    if (passing_.contains(contact))
        contact->SetEnabled(false);
    contact->SetFriction(std::sqrt(a.friction * b.friction));
    contact->SetRestitution(std::max(a.bounciness, b.bounciness));
    // Reads the restitution from the contact, so it must follow the line that sets it.
    contact->SetRestitutionThreshold(RestitutionThreshold(*contact));
    contact->SetTangentSpeed(a.surfaceSpeed + b.surfaceSpeed);
    // The solver may come here more than once in a step. The first velocity is kept, from before
    // any bounce.
    outcomes_.try_emplace(contact, Outcome {RelativeVelocity(*contact)});
}

void ContactRules::PostSolve(b2Contact* contact, const b2ContactImpulse* impulse) {
    Outcome& outcome = outcomes_[contact];
    // Added up, since a contact may be solved several times in one step.
    for (int i = 0; i < impulse->count; ++i)
        outcome.impulses[i] += impulse->normalImpulses[i];
}
