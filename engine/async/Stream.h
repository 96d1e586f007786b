#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/async/Waits.h"
#include "engine/core/Time.h"

#include <limits>
#include <type_traits>

// A source of values that does nothing until somebody subscribes, and then does it for that subscriber
// alone: a query is sent once for every subscription. It may end, well or with an error.
template <class T> class Stream {
public:
    using Handler = std::function<void(const T&)>;
    using EndHandler = std::function<void(const std::exception_ptr& error)>; // no error if it ended well
    using Start = std::function<void(const CancellationToken& owner, Handler, EndHandler)>;

    explicit Stream(Start start) : start_(std::move(start)) {}

    // One value: the result of the task that is started for each subscription.
    static Stream FromTask(std::function<Task<T>()> startTask) {
        return Stream([startTask](const CancellationToken& owner, Handler handler, EndHandler endHandler) {
            Forget(Send(startTask, std::move(handler), std::move(endHandler), owner));
        });
    }

    void Subscribe(const CancellationToken& owner, Handler handler, EndHandler endHandler = LogError) const {
        start_(owner, std::move(handler), std::move(endHandler));
    }

    Stream Where(std::function<bool(const T&)> condition) const {
        return Through<T>([condition](Handler next) {
            return [condition, next](const T& value) {
                if (condition(value))
                    next(value);
            };
        });
    }

    template <class Convert> auto Map(Convert convert) const {
        using Result = std::decay_t<std::invoke_result_t<Convert, const T&>>;
        return Through<Result>([convert](typename Stream<Result>::Handler next) {
            return [convert, next](const T& value) { next(convert(value)); };
        });
    }

    // Leaves out values that equal the one before.
    Stream Changes() const {
        return Through<T>([](Handler next) {
            return [next, last = std::optional<T>()](const T& value) mutable {
                if (last != value)
                    next(last.emplace(value));
            };
        });
    }

    // Each value with the one before it, from the second on.
    Stream<std::pair<T, T>> Pairs() const {
        return Through<std::pair<T, T>>([](typename Stream<std::pair<T, T>>::Handler next) {
            return [next, last = std::optional<T>()](const T& value) mutable {
                const std::optional<T> previous = std::exchange(last, value);
                if (previous)
                    next({*previous, value});
            };
        });
    }

    // In game time, from the subscription on.
    Stream SkipFor(float seconds) const {
        return Through<T>([seconds](Handler next) {
            return [next, end = Now().gameSeconds() + seconds](const T& value) {
                if (Now().gameSeconds() >= end)
                    next(value);
            };
        });
    }

    // Lets a value through and drops those that follow within that time.
    Stream Throttle(float seconds) const {
        return Through<T>([seconds](Handler next) {
            return [seconds, next, end = -std::numeric_limits<double>::infinity()](const T& value) mutable {
                if (Now().gameSeconds() < end)
                    return;
                end = Now().gameSeconds() + seconds;
                next(value);
            };
        });
    }

    // Lets a value through when it has held for that time.
    Stream Debounce(float seconds) const {
        return Stream(
            [start = start_, seconds](const CancellationToken& owner, Handler next, EndHandler end) {
                const auto newest = std::make_shared<Lifetime>();
                start(
                    owner,
                    [=](const T& value) {
                        *newest = Lifetime();
                        Forget(SendLater({owner}, seconds, value, next, *newest));
                    },
                    std::move(end));
            });
    }

    Stream Skip(int count) const {
        return Through<T>([count](Handler next) {
            return [next, remaining = count](const T& value) mutable {
                if (remaining > 0)
                    --remaining;
                else
                    next(value);
            };
        });
    }

private:
    // `makeStep` gets what comes after the step, once for every subscription.
    template <class Result, class MakeStep> Stream<Result> Through(MakeStep makeStep) const {
        return Stream<Result>(
            [start = start_, makeStep](const CancellationToken& owner, typename Stream<Result>::Handler next,
                EndHandler endHandler) { start(owner, makeStep(std::move(next)), std::move(endHandler)); });
    }

    // Ends with the subscriber, too.
    struct Subscriber {
        CancellationToken lifetime;
        operator const CancellationToken&() const { return lifetime; }
    };

    static Task<void> SendLater(Subscriber, float seconds, T value, Handler handler, CancellationToken) {
        co_await Delay(seconds);
        handler(value);
    }

    static Task<void> Send(
        std::function<Task<T>()> startTask, Handler handler, EndHandler endHandler, CancellationToken) {
        std::exception_ptr error;
        try {
            handler(co_await startTask());
        } catch (...) {
            error = std::current_exception();
        }
        endHandler(error);
    }

    Start start_;
};

// The values of a property, beginning with the present one. Subscribe while the property lives.
template <class T> Stream<T> Values(const ReactiveProperty<T>& property) {
    return Stream<T>([&property](const CancellationToken& owner, auto handler, auto) {
        property.Subscribe(owner, std::move(handler));
    });
}

template <class T> Stream<T> Values(Event<T>& event) {
    return Stream<T>([&event](const CancellationToken& owner, auto handler, auto) {
        event.Subscribe(owner, std::move(handler));
    });
}

class StreamWasEmpty : public std::exception {
public:
    const char* what() const noexcept override { return "The stream ended without a value"; }
};

// `co_await First(Values(state).Where(isReady))` waits for the first value, and fails with the stream.
template <class T> Task<T> First(const Stream<T>& stream) {
    Completion<T> first;
    auto subscription = std::make_shared<Lifetime>();
    stream.Subscribe(
        *subscription,
        [first, subscription](const T& value) {
            first.Succeed(value);
            subscription->End();
        },
        [first](const std::exception_ptr& error) {
            first.Fail(error ? error : std::make_exception_ptr(StreamWasEmpty()));
        });
    return first.task();
}
