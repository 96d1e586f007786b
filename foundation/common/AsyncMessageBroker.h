#pragma once

#include "engine/async/Stream.h"

#include <deque>
#include <memory>
#include <tuple>

// The channel on which views, models and games tell what happened: a tap, a closed view, a new session.
// Subscribers hear values in the order of publishing, each value all of them before the next. What a handler
// publishes on the same broker therefore waits until that handler has returned. A subscriber hears only what
// is published from then on.
template <class... Arguments> class AsyncMessageBroker {
public:
    void Publish(const Arguments&... arguments) {
        const std::shared_ptr<State> state = state_; // a handler may destroy the broker
        if (state->isDisposed)
            return;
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
        if (state->isDisposed)
            state->ended.Raise();
    }

    // What is queued is still handed out, and then every stream ends. Later values are dropped.
    void Dispose() {
        if (state_->isDisposed)
            return;
        state_->isDisposed = true;
        if (!state_->isDelivering)
            state_->ended.Raise();
    }

    // Subscribe(owner, handler), or Subscribe(owner, WhileBusy::Drop, handler) for one that returns a task.
    template <class... Subscription> void Subscribe(CancellationToken owner, Subscription&&... subscription) {
        state_->published.Subscribe(std::move(owner), std::forward<Subscription>(subscription)...);
    }

    // `auto [tile] = co_await tapped.Next();`
    Task<std::tuple<Arguments...>> Next() { return state_->published.Next(); }

    auto AsAsyncEnumerable() {
        return Stream<std::tuple_element_t<0, std::tuple<Arguments...>>>(
            [state = state_](const CancellationToken& owner, auto handler, auto end) {
                if (state->isDisposed) {
                    end(nullptr);
                    return;
                }
                state->published.Subscribe(owner, std::move(handler));
                state->ended.Subscribe(owner, [end] { end(nullptr); });
            });
    }

private:
    struct State {
        Event<Arguments...> published;
        std::deque<std::tuple<Arguments...>> queue;
        Event<> ended;
        bool isDelivering = false;
        bool isDisposed = false;
    };

    std::shared_ptr<State> state_ = std::make_shared<State>();
};
