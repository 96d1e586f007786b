#pragma once

#include "engine/async/Stream.h"

#include <deque>
#include <memory>
#include <tuple>

// The channel on which views, models and games tell what happened: a tap, a closed view, a new session.
// Subscribers hear values in the order of publishing, each value all of them before the next. What a handler
// publishes on the same broker therefore waits until that handler has returned. Nobody hears what was
// published before he subscribed.
template <class... Arguments> class AsyncMessageBroker {
public:
    void Publish(const Arguments&... arguments) {
        const std::shared_ptr<State> state = state_; // a handler may destroy the broker
        state->queue.emplace_back(arguments...);
        if (state->isDelivering)
            return;
        state->isDelivering = true;
        while (!state->queue.empty()) {
            const std::tuple<Arguments...> next = std::move(state->queue.front());
            state->queue.pop_front();
            std::apply([&](const Arguments&... values) { state->published.Raise(values...); }, next);
        }
        state->isDelivering = false;
    }

    // Subscribe(owner, handler), or Subscribe(owner, WhileBusy::Drop, handler) for one that returns a task.
    template <class... Subscription> void Subscribe(CancellationToken owner, Subscription&&... subscription) {
        state_->published.Subscribe(std::move(owner), std::forward<Subscription>(subscription)...);
    }

    // `auto [tile] = co_await tapped.Next();`
    Task<std::tuple<Arguments...>> Next() { return state_->published.Next(); }

    auto AsAsyncEnumerable() { return Values(state_->published); }

private:
    struct State {
        Event<Arguments...> published;
        std::deque<std::tuple<Arguments...>> queue;
        bool isDelivering = false;
    };

    std::shared_ptr<State> state_ = std::make_shared<State>();
};
