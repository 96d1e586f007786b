/*
 * Keeps the solver's fixtures in step with a collider's transform, outlines, trigger flag and
 * layer. Update compares these with what the fixtures were last made for and returns early if
 * nothing differs. Otherwise it picks a body, that of the RigidBody or a standing one of its own,
 * and rebuilds the fixtures or only refilters them. Detach undoes this and has to run while the
 * body that carries the fixtures still exists. Bounds and closest points don't ask the solver:
 * they come straight from the outlines and the present transform.
 */
#include "engine/physics/Collider.h"

#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/Shapes.h"
#include "engine/physics/Solver.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>

// Rounding shifts a place a little even if the collider rides along with its body. Differences up
// to this size don't rebuild the fixtures.
static constexpr float samePlace = 1e-4f;

static unsigned colliderCount = 0;

Collider::Collider() : number_(++colliderCount) {}

void Collider::SetOffset(const glm::vec2& offset) {
    offset_ = offset;
    // The offset is worked into the points of the fixtures, so they have to be made again.
    NoteNewForm();
}

void Collider::OnEnabled() { Physics::Current().Add(*this); }

void Collider::OnDisabled() {
    Physics::Current().Remove(*this);
    Detach();
}

// Where the outlines are after their points have been moved. Those without any are left out.
template <class Move> static std::vector<Outline> Moved(std::vector<Outline> outlines, const Move& move) {
    // The first point is read below, so an outline without points must be gone by then.
    std::erase_if(outlines, [](const Outline& outline) { return outline.points.empty(); });
    for (Outline& outline : outlines) {
        const glm::vec2 center = outline.points.front();
        // Measures how far a unit step gets after the move; the shift itself cancels out. A circle
        // stays a circle and takes the larger scale: radius 0.5 under scales 2 and 3 becomes 1.5.
        const float scaleX = glm::distance(move(center + glm::vec2(1, 0)), move(center));
        const float scaleY = glm::distance(move(center + glm::vec2(0, 1)), move(center));
        outline.radius *= std::max(scaleX, scaleY);
        for (glm::vec2& point : outline.points)
            point = move(point);
    }
    return outlines;
}

std::vector<Outline> Collider::worldOutlines() const {
    return Moved(outlines(), [this](const glm::vec2& point) {
        return glm::vec2(transform().ToWorld(glm::vec3(point + offset_, 0)));
    });
}

Rect Collider::bounds() const {
    const std::vector<Outline> outlines = worldOutlines();
    // Without an outline the bounds are a rectangle of no size at the object's position.
    if (outlines.empty())
        return {transform().position(), transform().position()};
    Rect bounds = outlines.front().bounds();
    for (const Outline& outline : outlines)
        bounds = bounds.Union(outline.bounds());
    return bounds;
}

// With no outlines the answer is the object's position. Of several outlines equally near, the
// first one wins.
glm::vec2 Collider::ClosestPoint(const glm::vec2& point) const {
    glm::vec2 closest = transform().position();
    float distance = std::numeric_limits<float>::infinity();
    for (const Outline& outline : worldOutlines())
        if (const glm::vec2 candidate = outline.ClosestPoint(point);
            glm::distance(candidate, point) < distance) {
            closest = candidate;
            distance = glm::distance(candidate, point);
        }
    return closest;
}

bool Collider::CanPush() const { return rigidBody_ && rigidBody_->type == BodyType::Dynamic; }

void Collider::Update() {
    const unsigned version = transform().version();
    // Only a move while attached counts. Otherwise the first placement would already look like
    // one, and every standing body would turn dynamic.
    const bool wasMoved = isAttached_ && version != version_;
    if (isAttached_ && !wasMoved && !isFormNew_ && isTrigger == wasTrigger_ && object().layer == layer_)
        return;
    version_ = version;
    wasEverMoved_ |= wasMoved;

    const Ref<RigidBody> nearest = object().FindInParents<RigidBody>();
    // A RigidBody without a solver body counts as none, so the collider gets a standing body in
    // the meantime.
    const Ref<RigidBody> rigidBody = nearest && nearest->body_ ? nearest : Ref<RigidBody>();
    // Must come before rigidBody_ is replaced: Detach still needs the old one to set its mass
    // right. It also clears isAttached_, which forces new fixtures below.
    if (rigidBody != rigidBody_)
        Detach();
    rigidBody_ = rigidBody;
    b2Body& body = rigidBody_ ? *rigidBody_->body_ : PlaceStandingBody();

    // Seen from the body, a collider that moves along with it keeps its place and its fixtures.
    // Only a shift, turn or scaling relative to the body makes new ones necessary.
    const Place place = PlaceIn(body);
    const bool isPlaceNew = glm::distance(place.origin, place_.origin) > samePlace
        || glm::distance(place.right, place_.right) > samePlace
        || glm::distance(place.up, place_.up) > samePlace;
    if (!isAttached_ || isFormNew_ || isPlaceNew || isTrigger != wasTrigger_)
        MakeFixtures(body, place);
    else if (object().layer != layer_)
        Refilter();
    layer_ = object().layer;
}

void Collider::Refilter() const {
    for (b2Fixture* fixture : fixtures_)
        fixture->Refilter();
}

b2Body& Collider::PlaceStandingBody() {
    if (!standingBody_) {
        const b2BodyDef standing;
        standingBody_ = Physics::Current().world_->CreateBody(&standing);
    }
    standingBody_->SetTransform(ToSolver(transform().position()), glm::radians(transform().angle()));
    // The solver lets no two static bodies meet, so one that has been moved becomes dynamic.
    // SetType works out the mass anew, hence MakeImmovable comes after it.
    if (wasEverMoved_ && standingBody_->GetType() == b2_staticBody) {
        standingBody_->SetType(b2_dynamicBody);
        MakeImmovable(*standingBody_);
    }
    return *standingBody_;
}

// Takes the axes as differences of moved points, so they carry the object's scale. At scale 2 and
// without a turn, right is (2, 0), and a local x of 0.5 lands 1 from the origin.
Collider::Place Collider::PlaceIn(const b2Body& body) const {
    const auto toBody = [&](const glm::vec3& point) {
        return FromSolver(body.GetLocalPoint(ToSolver(transform().ToWorld(point))));
    };
    const glm::vec2 origin = toBody({0, 0, 0});
    return {origin, toBody({1, 0, 0}) - origin, toBody({0, 1, 0}) - origin};
}

void Collider::MakeFixtures(b2Body& body, const Place& place) {
    DestroyFixtures();
    // Set even if the outlines yield no shape, so that Update doesn't try again in each step.
    isAttached_ = true;
    isFormNew_ = false;
    wasTrigger_ = isTrigger;
    place_ = place;

    const std::vector<Outline> inBody = Moved(outlines(), [&](const glm::vec2& point) {
        const glm::vec2 local = point + offset_;
        return place.origin + place.right * local.x + place.up * local.y;
    });
    b2FixtureDef definition;
    definition.isSensor = isTrigger;
    // Triggers add no weight to their body. Solid parts share one density, so they weigh in
    // proportion to their area.
    definition.density = isTrigger || !rigidBody_ ? 0 : 1;
    // ColliderOf reads this address back in the solver's callbacks.
    definition.userData.pointer = reinterpret_cast<std::uintptr_t>(this);
    for (const Outline& outline : inBody)
        for (const std::unique_ptr<b2Shape>& shape : ShapesOf(outline, isTrigger)) {
            // CreateFixture copies the shape, so ours may go at the end of the loop.
            definition.shape = shape.get();
            fixtures_.push_back(body.CreateFixture(&definition));
        }
    KeepMass();
}

// The solver works out the mass of a body anew when its fixtures change.
void Collider::KeepMass() {
    if (rigidBody_ && rigidBody_->body_)
        rigidBody_->ApplyMass();
    else if (standingBody_ && standingBody_->GetType() == b2_dynamicBody)
        MakeImmovable(*standingBody_);
}

void Collider::DestroyFixtures() {
    // The list is emptied first, so a second call finds nothing to destroy.
    for (b2Fixture* fixture : std::exchange(fixtures_, {}))
        fixture->GetBody()->DestroyFixture(fixture);
}

// Fixtures go before the standing body, since the solver would free them with it and leave
// fixtures_ pointing nowhere. Calling this twice does nothing more. The next Update attaches the
// collider again.
void Collider::Detach() {
    DestroyFixtures();
    KeepMass();
    if (standingBody_)
        Physics::Current().world_->DestroyBody(std::exchange(standingBody_, nullptr));
    isAttached_ = false;
}
