#pragma once

#include "engine/async/Lifetime.h"

#include <concepts>
#include <stdexcept>
#include <string>
#include <typeinfo>

// Names a scene object, a component or an asset, and reads as empty once that is destroyed. Using an
// empty one is an error like any other: it is thrown, logged, and ends only what was going on.
template <class T> class Ref {
public:
    Ref() = default;

    Ref(T& target) : Ref(&target, target) {}

    // For an interface, which has no lifetime of its own.
    Ref(T* target, const CancellationToken& lifetime) : target_(target), lifetime_(lifetime) {}

    template <std::derived_from<T> Derived>
    Ref(const Ref<Derived>& other) : Ref(other.target_, other.lifetime_) {}

    explicit operator bool() const { return target_ && !lifetime_.HasEnded(); }

    T* operator->() const { return &**this; }

    T& operator*() const {
        if (!*this)
            throw std::runtime_error(std::string("Missing: ") + typeid(T).name());
        return *target_;
    }

    bool operator==(const Ref& other) const { return *this ? other && target_ == other.target_ : !other; }

private:
    template <class> friend class Ref;

    T* target_ = nullptr;
    CancellationToken lifetime_;
};
