#pragma once

#include "engine/async/Event.h"

// A value that others follow. A new subscriber gets the present value at once, then every value that is
// set, equal ones too, before Set returns. Who only may follow it gets a constant one. For the main thread.
template <class T> class ReactiveProperty {
public:
    explicit ReactiveProperty(T value = T()) : value_(std::move(value)) {}

    const T& value() const { return value_; }

    void Set(T value) {
        value_ = value;
        wasSet_.Raise(value); // a handler may set the next one meanwhile
    }

    void Subscribe(CancellationToken owner, std::function<void(const T&)> handler) const {
        assert(IsMainThread());
        // A handler with a state of its own must see every value with the same one.
        const auto shared = std::make_shared<std::function<void(const T&)>>(std::move(handler));
        wasSet_.Subscribe(std::move(owner), [shared](const T& value) { (*shared)(value); });
        RunGuarded([&] { (*shared)(T(value_)); });
    }

    template <class AwaitedHandler>
    void Subscribe(CancellationToken owner, WhileBusy whileBusy, AwaitedHandler handler) const {
        Subscribe(owner, OneAtATime(owner, whileBusy, std::move(handler)));
    }

private:
    T value_;
    mutable Event<T> wasSet_;
};
