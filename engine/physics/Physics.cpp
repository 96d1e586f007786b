/*
 * Runs the solver on the world's step and frame events, and answers searches and rays. A step
 * first passes changes of bodies, colliders and joints to the solver, then lets it work between
 * BeginStep and EndStep of the bodies, and last hands the outcome to touches_. For drawing, bodies
 * are shown between their steps and put back when the frame ends. Searches and ray casters run
 * Update too, so they see changes made since the last step.
 */
#include "engine/physics/Physics.h"

#include "engine/core/World.h"
#include "engine/physics/ContactRules.h"
#include "engine/physics/Joint.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/Touches.h"

#include <algorithm>

static constexpr glm::vec2 usualGravity(0, -9.81f);
static constexpr int velocityRounds = 8;
static constexpr int positionRounds = 3;

Physics& Physics::Current() { return World::Current().services.Get<Physics>(); }

Physics::Physics()
    : rules_(std::make_unique<ContactRules>()),
      world_(std::make_unique<b2World>(ToSolver(usualGravity))),
      touches_(std::make_unique<Touches>()) {
    // The world keeps these as plain pointers, so rules_ has to be there as long as it works.
    world_->SetContactFilter(rules_.get());
    world_->SetContactListener(rules_.get());
    world_->SetAllowSleeping(false); // who sleeps would not notice what comes into being around it
    // A static body at the origin without fixtures: nothing can touch it, but joints to the world
    // need a second body.
    const b2BodyDef ground;
    ground_ = world_->CreateBody(&ground);
    World& world = World::Current();
    world.physicsStepping.Subscribe(lifetime_, [this] { Step(); });
    world.lateFrameBeginning.Subscribe(lifetime_, [this] { ShowBetweenSteps(); });
    world.frameEnding.Subscribe(lifetime_, [this] { PutBodiesBack(); });
    world.scenes.allScenesUnloaded.Subscribe(lifetime_, [this] { ResetSettings(); });
}

Physics::~Physics() = default;

void Physics::Step() {
    Update();
    for (RigidBody* body : bodies_)
        body->BeginStep();
    // Clears the outcomes right before the solver fills them, so touches_ gets those of this step
    // alone.
    rules_->BeginStep();
    world_->Step(Time::physicsStepSeconds, velocityRounds, positionRounds);
    for (RigidBody* body : bodies_)
        body->EndStep();
    touches_->Update(*world_, *rules_);
}

void Physics::ResetSettings() {
    SetGravity(usualGravity);
    rules_->ignored.clear();
    // This also refilters all colliders, so the pairs that are no longer ignored are looked at
    // again.
    SetLayersTouch(allLayers, allLayers, true);
}

// What is drawn is always one step old, however many steps this frame had.
void Physics::ShowBetweenSteps() {
    // A quarter of a step after the last one, bodies are shown 0.75 steps back. The times are
    // subtracted as doubles, since a float would lose the small difference in a long game.
    const double stepsSinceLast = (Now().gameSeconds() - Now().physicsSeconds()) / Time::physicsStepSeconds;
    const float stepsBack = std::clamp(float(1 - stepsSinceLast), 0.0f, 2.0f);
    for (RigidBody* body : bodies_)
        body->ShowBetweenSteps(stepsBack);
    isShowingBetweenSteps_ = true;
}

void Physics::PutBodiesBack() {
    for (RigidBody* body : bodies_)
        body->PutBack();
    isShowingBetweenSteps_ = false;
}

void Physics::Update() {
    // Remembered because PutBodiesBack clears the flag. Colliders read the transforms, and places
    // meant for drawing would look like moves to them.
    const bool wasShowing = isShowingBetweenSteps_;
    if (wasShowing)
        PutBodiesBack();
    // Bodies come first, because colliders and joints look for their solver bodies and do without
    // those that are missing.
    for (RigidBody* body : bodies_)
        body->Update();
    for (Collider* collider : colliders_)
        collider->Update();
    for (Joint* joint : joints_)
        joint->Update();
    if (wasShowing)
        ShowBetweenSteps();
}

// The solver learns of it at the next Update, which makes the fixtures.
void Physics::Add(Collider& collider) { colliders_.push_back(&collider); }

void Physics::Remove(Collider& collider) {
    std::erase(colliders_, &collider);
    touches_->End(collider);
}

// Joints and colliders let go before the body is destroyed, since the solver frees its fixtures
// and joints along with it. The colliders stay in the list and look for another body at the next
// Update.
void Physics::Remove(RigidBody& body) {
    for (Joint* joint : joints_)
        if (joint->IsHolding(body))
            joint->Release();
    for (Collider* collider : colliders_)
        if (collider->rigidBody_ && &*collider->rigidBody_ == &body)
            collider->Detach();
    std::erase(bodies_, &body);
    world_->DestroyBody(std::exchange(body.body_, nullptr));
}

glm::vec2 Physics::gravity() const { return FromSolver(world_->GetGravity()); }

void Physics::SetGravity(const glm::vec2& gravity) { world_->SetGravity(ToSolver(gravity)); }

void Physics::SetLayersTouch(Layers some, Layers others, bool doTouch) {
    for (int i = 0; i < 32; ++i) {
        const Layers layer = Layers(1) << i;
        // Writes both directions, as ShouldCollide asks only one of them. With some = 1 and others
        // = 2, row 0 changes bit 2 and row 1 changes bit 1.
        const Layers changed = (layer & some ? others : 0) | (layer & others ? some : 0);
        Layers& touched = rules_->touchedLayers[std::size_t(i)];
        touched = doTouch ? touched | changed : touched & ~changed;
    }
    // Contacts that exist already are filtered again only when asked for.
    for (const Collider* collider : colliders_)
        collider->Refilter();
}

void Physics::SetIgnored(const Collider& one, const Collider& other, bool isIgnored) {
    const ContactRules::Pair pair = ContactRules::PairOf(one, other);
    if (isIgnored)
        rules_->ignored.insert(pair);
    else
        rules_->ignored.erase(pair);
    // One side is enough, since a contact between the two belongs to both.
    one.Refilter();
}

// The colliders of a layer whose surroundings reach into an area.
class FoundNearby : public b2QueryCallback {
public:
    explicit FoundNearby(Layers layers) : layers_(layers) {}

    std::vector<Collider*> colliders;

    bool ReportFixture(b2Fixture* fixture) override {
        Collider& collider = ColliderOf(*fixture);
        if (collider.object().layer & layers_)
            colliders.push_back(&collider);
        // Goes on with the search. A collider with several fixtures may be noted more than once.
        return true;
    }

private:
    Layers layers_;
};

std::vector<Ref<Collider>> Physics::FindInCircle(const glm::vec2& center, float radius, Layers layers) {
    Update();
    FoundNearby nearby(layers);
    // The solver compares boxes with some margin, so this finds too many; the distance is checked
    // exactly below.
    world_->QueryAABB(&nearby, {ToSolver(center - radius), ToSolver(center + radius)});

    std::vector<Ref<Collider>> found;
    // Going through colliders_ gives each one at most once, and in the order they were added
    // instead of that of the solver's tree.
    for (Collider* collider : colliders_)
        if (std::find(nearby.colliders.begin(), nearby.colliders.end(), collider) != nearby.colliders.end()
            && glm::distance(collider->ClosestPoint(center), center) <= radius)
            found.emplace_back(*collider);
    return found;
}

class NearestHit : public b2RayCastCallback {
public:
    NearestHit(Layers layers, Triggers triggers) : layers_(layers), triggers_(triggers) {}

    std::optional<RayHit> hit;

    float ReportFixture(
        b2Fixture* fixture, const b2Vec2& point, const b2Vec2& normal, float fraction) override {
        // Tells the solver to act as if this fixture were not there.
        constexpr float passOn = -1;
        Collider& collider = ColliderOf(*fixture);
        if (!(collider.object().layer & layers_) || (collider.isTrigger && triggers_ == Triggers::Ignored))
            return passOn;
        hit = RayHit {collider, FromSolver(point), FromSolver(normal), fraction};
        // Shortens the ray to this hit. Fixtures come in no fixed order, but a later hit can then
        // only be nearer, so the last one noted is the nearest.
        return fraction; // only what is nearer
    }

private:
    Layers layers_;
    Triggers triggers_;
};

std::optional<RayHit> Physics::CastRay(
    const glm::vec2& from, const glm::vec2& to, Layers layers, Triggers triggers) {
    return RayCaster(triggers).Cast(from, to, layers);
}

RayCaster::RayCaster(Triggers triggers) : world_(*Physics::Current().world_), triggers_(triggers) {
    // Done once for all casts of this caster. What changes afterwards is not seen until something
    // runs Update again.
    Physics::Current().Update();
}

std::optional<RayHit> RayCaster::Cast(const glm::vec2& from, const glm::vec2& to, Layers layers) const {
    // The solver demands a ray with a length.
    if (from == to)
        return std::nullopt;
    NearestHit nearest(layers, triggers_);
    world_.RayCast(&nearest, ToSolver(from), ToSolver(to));
    if (nearest.hit)
        nearest.hit->distance *= glm::distance(from, to);
    return nearest.hit;
}
