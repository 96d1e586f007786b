#pragma once

#include "engine/async/Completion.h"
#include "engine/async/TaskQueue.h"
#include "engine/core/Log.h"
#include "engine/core/Threads.h"

#include <algorithm>
#include <cassert>
#include <functional>
#include <memory>
#include <tuple>
#include <vector>

// A list of listeners. Every listener hears everything that was raised since it subscribed, in the
// order of raising, before the call that raised it returns. That holds for a listener that raises the
// same event again, too: the others first hear what they have missed. Listeners may come and go at any
// time; one that fails is logged and disturbs nobody.
//
// Events are raised on the main thread, and listeners are called there. They may come and go on other
// threads, too, which takes effect at the beginning of the next frame.
template <class... Arguments> class Event {
public:
    using Handler = std::function<void(const Arguments&...)>;

    Event() = default;
    Event(Event&& other) noexcept : state_(std::exchange(other.state_, std::make_shared<State>())) {}
    Event& operator=(Event&& other) noexcept {
        state_ = std::exchange(other.state_, std::make_shared<State>());
        return *this;
    }

    void Subscribe(CancellationToken owner, Handler handler) {
        Listener listener {std::move(owner), std::move(handler)};
        if (IsMainThread())
            state_->Add(std::move(listener));
        else
            RunOnMainThread([state = state_, listener = std::move(listener)] { state->Add(listener); });
    }

    // For a handler that returns a task, which ends before the same handler gets the next value.
    template <class AwaitedHandler>
    void Subscribe(CancellationToken owner, WhileBusy whileBusy, AwaitedHandler handler) {
        Subscribe(owner, OneAtATime(owner, whileBusy, std::move(handler)));
    }

    void Unsubscribe(const CancellationToken& owner) {
        RunOnMainThread([state = state_, owner] {
            for (const std::unique_ptr<Listener>& listener : state->listeners)
                listener->isRemoved |= listener->owner == owner;
        });
    }

    bool HasListeners() const {
        return std::any_of(state_->listeners.begin(), state_->listeners.end(),
            [](const auto& listener) { return listener->IsListening(); });
    }

    void Raise(const Arguments&... arguments) const {
        assert(IsMainThread());
        const std::shared_ptr<State> state = state_; // a listener may destroy the event
        Delivery delivery {*state, {arguments...}, state->current, state->listeners.size()};
        state->current = &delivery;
        delivery.Finish();
        state->current = delivery.earlier;
        state->RemoveEnded();
    }

    // `auto [score] = co_await scored.Next();`
    Task<std::tuple<Arguments...>> Next() {
        Completion<std::tuple<Arguments...>> next;
        auto subscription = std::make_shared<Lifetime>();
        Subscribe(*subscription, [next, subscription](const Arguments&... arguments) {
            subscription->End();
            next.Succeed(arguments...);
        });
        return next.task();
    }

private:
    struct Listener {
        CancellationToken owner;
        Handler handler;
        bool isRemoved = false;

        bool IsListening() const { return !isRemoved && !owner.HasEnded(); }
    };

    struct State;

    struct Delivery {
        State& state;
        std::tuple<const Arguments&...> arguments;
        Delivery* earlier; // still under way when this one was raised
        std::size_t listenerCount;
        std::size_t next = 0;

        void Finish() {
            if (earlier)
                earlier->Finish();
            while (next < listenerCount) {
                const Listener& listener = *state.listeners[next++]; // stays in place when the list grows
                if (listener.IsListening())
                    RunGuarded([&] { std::apply(listener.handler, arguments); });
            }
        }
    };

    struct State {
        std::vector<std::unique_ptr<Listener>> listeners;
        Delivery* current = nullptr;

        void Add(Listener listener) {
            if (listeners.size() == listeners.capacity())
                RemoveEnded(); // rather than grow
            listeners.push_back(std::make_unique<Listener>(std::move(listener)));
        }

        void RemoveEnded() {
            if (current)
                return;
            std::vector<std::unique_ptr<Listener>> ended; // what goes with them may subscribe again
            for (std::unique_ptr<Listener>& listener : listeners)
                if (!listener->IsListening())
                    ended.push_back(std::move(listener));
            std::erase(listeners, nullptr);
        }
    };

    std::shared_ptr<State> state_ = std::make_shared<State>();
};
