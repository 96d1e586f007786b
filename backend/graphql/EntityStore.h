#pragma once

#include "backend/graphql/EntityId.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <mutex>
#include <unordered_map>

// Keeps each object that answers tell of once, under its id, whichever operation asked for it. The
// classes of the objects name their type of the schema (`typeName`). For any thread.

using Entities = std::unordered_map<EntityId, std::shared_ptr<const void>>;

// The store at one moment. Later updates do not change it.
class EntitySnapshot {
public:
    std::uint64_t version() const { return version_; }

    // None if there is no such object.
    template <class Entity> std::shared_ptr<const Entity> Find(const EntityId& id) const {
        if (id.typeName != Entity::typeName)
            return nullptr;
        const auto entity = entities_->find(id);
        return entity == entities_->end() ? nullptr : std::static_pointer_cast<const Entity>(entity->second);
    }

private:
    friend class EntityStore;

    std::shared_ptr<const Entities> entities_ = std::make_shared<Entities>();
    std::uint64_t version_ = 0;
};

// Writes several objects as one. What was written can be found at once.
class EntityUpdate {
public:
    template <class Entity> std::shared_ptr<const Entity> Find(const EntityId& id) const {
        const auto entity = written_.find(id);
        return entity == written_.end() ? before_.Find<Entity>(id)
                                        : std::static_pointer_cast<const Entity>(entity->second);
    }

    template <class Entity> void Set(const EntityId& id, Entity entity) {
        written_[id] = std::make_shared<const Entity>(std::move(entity));
    }

private:
    friend class EntityStore;

    explicit EntityUpdate(EntitySnapshot before) : before_(std::move(before)) {}

    EntitySnapshot before_;
    Entities written_;
};

class EntityStore {
public:
    EntitySnapshot currentSnapshot() const;

    // Gives the store after the update. If the action throws, what it wrote before that is kept: each object
    // is whole.
    EntitySnapshot Update(const std::function<void(EntityUpdate&)>& action);

private:
    EntitySnapshot Publish(EntityUpdate update);

    mutable std::mutex mutex_;
    std::mutex updateMutex_; // one update after the other, while others go on reading
    EntitySnapshot current_;
};
