#include "engine/physics3d/CollisionWorld.h"

#include <btBulletCollisionCommon.h>

#include <algorithm>
#include <map>

namespace {

constexpr float smallestSize = 0.001f;

btVector3 ToBullet(const glm::vec3& vector) { return {vector.x, vector.y, vector.z}; }
glm::vec3 FromBullet(const btVector3& vector) { return {vector.x(), vector.y(), vector.z()}; }

std::unique_ptr<btCollisionShape> MakeShape(const Shape3D& shape) {
    const glm::vec3 half = glm::max(shape.size, smallestSize) / 2.0f;
    const float radius = std::max(half.x, half.z);
    if (shape.kind == Shape3D::Kind::Box)
        return std::make_unique<btBoxShape>(ToBullet(half));
    if (shape.kind == Shape3D::Kind::Capsule && half.y > radius)
        return std::make_unique<btCapsuleShape>(radius, 2 * (half.y - radius));
    return std::make_unique<btSphereShape>(std::max(radius, half.y));
}

struct Entry {
    unsigned number = 0;
    CollisionWorld::Body body;
    std::unique_ptr<btCollisionShape> shape;
    btCollisionObject object;
};

const Entry& EntryOf(const btCollisionObject& object) {
    return *static_cast<const Entry*>(object.getUserPointer());
}

const Entry& EntryOf(const btBroadphaseProxy& proxy) {
    return EntryOf(*static_cast<const btCollisionObject*>(proxy.m_clientObject));
}

// Bullet also reports points that are only near each other.
struct OverlapTest : btCollisionWorld::ContactResultCallback {
    bool doOverlap = false;

    btScalar addSingleResult(btManifoldPoint& point, const btCollisionObjectWrapper*, int, int,
        const btCollisionObjectWrapper*, int, int) override {
        doOverlap |= point.getDistance() <= 0;
        return 0;
    }
};

struct NearestOnLayers : btCollisionWorld::ClosestRayResultCallback {
    using ClosestRayResultCallback::ClosestRayResultCallback;

    Layers layers = allLayers;

    bool needsCollision(btBroadphaseProxy* proxy) const override {
        return EntryOf(*proxy).body.layer & layers;
    }
};

} // namespace

struct CollisionWorld::State {
    std::map<unsigned, Entry> entries; // outlive the world, which tidies them up
    btDefaultCollisionConfiguration configuration;
    btCollisionDispatcher dispatcher {&configuration};
    btDbvtBroadphase broadphase;
    btCollisionWorld world {&dispatcher, &broadphase, &configuration};
};

CollisionWorld::CollisionWorld() : state_(std::make_unique<State>()) {}
CollisionWorld::~CollisionWorld() = default;

void CollisionWorld::Set(unsigned number, const Body& body) {
    const auto [found, isNew] = state_->entries.try_emplace(number);
    Entry& entry = found->second;
    if (isNew || entry.body.shape != body.shape) {
        entry.shape = MakeShape(body.shape);
        entry.object.setCollisionShape(entry.shape.get());
    }
    entry.body = body;
    const btQuaternion rotation(body.rotation.x, body.rotation.y, body.rotation.z, body.rotation.w);
    entry.object.setWorldTransform(btTransform(rotation, ToBullet(body.position)));
    if (isNew) {
        entry.number = number;
        entry.object.setUserPointer(&entry);
        state_->world.addCollisionObject(&entry.object);
    }
    state_->world.updateSingleAabb(&entry.object);
}

void CollisionWorld::Remove(unsigned number) {
    const auto found = state_->entries.find(number);
    if (found == state_->entries.end())
        return;
    state_->world.removeCollisionObject(&found->second.object);
    state_->entries.erase(found);
}

// The broad phase finds pairs whose bounding boxes meet; only those get the exact test.
std::vector<std::pair<unsigned, unsigned>> CollisionWorld::FindOverlaps() {
    state_->world.computeOverlappingPairs();
    const btBroadphasePairArray& near = state_->world.getPairCache()->getOverlappingPairArray();
    std::vector<std::pair<unsigned, unsigned>> overlaps;
    for (int i = 0; i < near.size(); ++i) {
        Entry& one = state_->entries.at(EntryOf(*near[i].m_pProxy0).number);
        Entry& other = state_->entries.at(EntryOf(*near[i].m_pProxy1).number);
        if (!(one.body.touchedLayers & other.body.layer) || !(other.body.touchedLayers & one.body.layer))
            continue;
        OverlapTest test;
        state_->world.contactPairTest(&one.object, &other.object, test);
        if (test.doOverlap)
            overlaps.emplace_back(std::minmax(one.number, other.number));
    }
    return overlaps;
}

std::optional<CollisionWorld::Hit> CollisionWorld::CastRay(
    const glm::vec3& from, const glm::vec3& to, Layers layers) const {
    if (from == to)
        return std::nullopt;
    NearestOnLayers nearest(ToBullet(from), ToBullet(to));
    nearest.layers = layers;
    state_->world.rayTest(ToBullet(from), ToBullet(to), nearest);
    if (!nearest.hasHit())
        return std::nullopt;
    return Hit {EntryOf(*nearest.m_collisionObject).number, FromBullet(nearest.m_hitPointWorld),
        FromBullet(nearest.m_hitNormalWorld)};
}
