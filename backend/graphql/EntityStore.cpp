/*
 * Publishes written entities as a new map, so snapshots already handed out do not change.
 */
#include "backend/graphql/EntityStore.h"

EntitySnapshot EntityStore::currentSnapshot() const {
    std::lock_guard lock(mutex_);
    return current_;
}

EntitySnapshot EntityStore::Update(const std::function<void(EntityUpdate&)>& action) {
    // Held while the action runs, so the action must not call Update on the same store.
    std::lock_guard oneAtATime(updateMutex_);
    EntityUpdate update(currentSnapshot());
    try {
        action(update);
    } catch (...) {
        Publish(std::move(update));
        throw;
    }
    return Publish(std::move(update));
}

EntitySnapshot EntityStore::Publish(EntityUpdate update) {
    EntitySnapshot next = update.before_;
    ++next.version_;
    if (!update.written_.empty()) {
        // insert skips ids that are already present, so a newly written entity wins over the old
        // one.
        update.written_.insert(next.entities_->begin(), next.entities_->end()); // keeps what is written
        next.entities_ = std::make_shared<const Entities>(std::move(update.written_));
    }
    std::lock_guard lock(mutex_);
    return current_ = next;
}
