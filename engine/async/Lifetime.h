#pragma once

#include "engine/async/WaitList.h"

#include <atomic>
#include <memory>

// Everything that goes on for a while belongs to something that ends: a component, a page, an
// attempt. Tasks and subscriptions are tied to a lifetime and end with it, without a word. That is
// also how work is cancelled: end its lifetime, or put a new one in its place.

class LifetimeState;

// Names a lifetime, and may outlive it. One made from nothing never ends.
class CancellationToken {
public:
    CancellationToken() = default;

    // May be asked on any thread.
    bool HasEnded() const;

    bool operator==(const CancellationToken&) const = default;

private:
    friend class Lifetime;
    friend class Coroutine;

    std::shared_ptr<LifetimeState> state_;
};

class Lifetime {
public:
    Lifetime();
    ~Lifetime() { End(); }

    // What was tied to the old lifetime ends.
    Lifetime& operator=(Lifetime&& other) noexcept;
    Lifetime(Lifetime&& other) noexcept = default;

    void End();

    operator const CancellationToken&() const { return token_; }

    // While a coroutine that belongs to this lifetime is on a worker thread, its owner's memory stays.
    bool IsUsedByWorkers() const;

private:
    CancellationToken token_;
};

class LifetimeState {
public:
    std::atomic<bool> hasEnded = false;
    int coroutinesOnWorkers = 0;
    WaitList waiting; // the coroutines that end with this lifetime
};

inline bool CancellationToken::HasEnded() const { return state_ && state_->hasEnded; }
