#include "engine/physics3d/Physics3D.h"

#include "engine/core/World.h"
#include "engine/physics3d/CollisionWorld.h"

Physics3D& Physics3D::Current() { return World::Current().services.Get<Physics3D>(); }

Physics3D::Physics3D() : world_(std::make_unique<CollisionWorld>()) {
    World::Current().physicsStepping.Subscribe(lifetime_, [this] { Step(); });
}

Physics3D::~Physics3D() = default;

void Physics3D::Add(Collider3D& collider) { colliders_[++lastNumber_] = &collider; }

void Physics3D::Remove(Collider3D& collider) {
    const auto found =
        std::ranges::find_if(colliders_, [&](auto& entry) { return entry.second == &collider; });
    const unsigned number = found->first;
    colliders_.erase(found);
    world_->Remove(number);

    for (const auto& [pair, overlap] : std::map(overlaps_)) {
        const bool isEnded = pair.first == number || pair.second == number;
        if (isEnded && overlaps_.erase(pair) > 0)
            Tell(overlap, &Collider3D::triggerExited);
    }
}

void Physics3D::UpdateCollisionWorld() {
    for (const auto& [number, collider] : colliders_) {
        const Transform& transform = collider->transform();
        const Shape3D scaled {collider->shape.kind, collider->shape.size * glm::abs(transform.scale())};
        world_->Set(number,
            {.shape = scaled,
                .position = transform.ToWorld(collider->offset),
                .rotation = transform.rotation(),
                .layer = collider->object().layer,
                .touchedLayers = collider->touchedLayers});
    }
}

std::map<Physics3D::Pair, Physics3D::Overlap> Physics3D::FindOverlaps() {
    UpdateCollisionWorld();
    std::map<Pair, Overlap> overlaps;
    for (const Pair& pair : world_->FindOverlaps())
        overlaps[pair] = {*colliders_.at(pair.first), *colliders_.at(pair.second)};
    return overlaps;
}

// Whoever is told may switch colliders off, so each pair is looked up anew.
void Physics3D::Step() {
    const std::map<Pair, Overlap> now = FindOverlaps();
    for (const auto& [pair, overlap] : std::map(overlaps_))
        if (!now.contains(pair) && overlaps_.erase(pair) > 0)
            Tell(overlap, &Collider3D::triggerExited);

    for (const auto& [pair, overlap] : now) {
        const bool areEnabled = colliders_.contains(pair.first) && colliders_.contains(pair.second);
        if (!areEnabled || overlap.one->IsMarkedAsDestroyed() || overlap.other->IsMarkedAsDestroyed())
            continue;
        const bool isNew = overlaps_.emplace(pair, overlap).second;
        Tell(overlap, isNew ? &Collider3D::triggerEntered : &Collider3D::triggerStayed);
    }
}

void Physics3D::Tell(const Overlap& overlap, Notice notice) {
    if (overlap.one)
        ((*overlap.one).*notice).Raise(overlap.other);
    if (overlap.other)
        ((*overlap.other).*notice).Raise(overlap.one);
}

std::optional<RayHit3D> Physics3D::CastRay(const Ray& ray, float maximumDistance, Layers layers) {
    UpdateCollisionWorld();
    const auto hit = world_->CastRay(ray.origin, ray.origin + ray.direction * maximumDistance, layers);
    if (!hit)
        return std::nullopt;
    return RayHit3D {
        *colliders_.at(hit->number), hit->point, hit->normal, glm::distance(ray.origin, hit->point)};
}
