#pragma once

#include "engine/async/Stream.h"

#include <tuple>

// What one subscription to several streams knows of them.
template <class... T> class LatestValues {
public:
    using Combined = std::tuple<T...>;

    LatestValues(typename Stream<Combined>::Handler handler, typename Stream<Combined>::EndHandler endHandler)
        : handler_(std::move(handler)), endHandler_(std::move(endHandler)) {}

    template <std::size_t Index, class Value> void Set(const Value& value) {
        std::get<Index>(values_) = value;
        if (runningCount_ > 0 && std::apply([](const auto&... each) { return (each && ...); }, values_))
            std::apply([&](const auto&... each) { handler_({*each...}); }, values_);
    }

    void End(const std::exception_ptr& error) {
        if (runningCount_ == 0)
            return;
        runningCount_ = error ? 0 : runningCount_ - 1;
        if (runningCount_ == 0)
            endHandler_(error);
    }

private:
    std::tuple<std::optional<T>...> values_;
    std::size_t runningCount_ = sizeof...(T);
    typename Stream<Combined>::Handler handler_;
    typename Stream<Combined>::EndHandler endHandler_;
};

// The newest values of several streams together: once each has sent one, at every new one. Fails with the
// first stream that fails, and ends with the last.
template <class... T> Stream<std::tuple<T...>> CombineLatest(Stream<T>... streams) {
    using Combined = Stream<std::tuple<T...>>;
    return Combined([streams = std::tuple(std::move(streams)...)](const CancellationToken& owner,
                        typename Combined::Handler handler, typename Combined::EndHandler endHandler) {
        const auto latest = std::make_shared<LatestValues<T...>>(std::move(handler), std::move(endHandler));
        const auto subscribe = [&]<std::size_t Index>(const auto& stream, std::index_sequence<Index>) {
            stream.Subscribe(
                owner, [latest](const auto& value) { latest->template Set<Index>(value); },
                [latest](const std::exception_ptr& error) { latest->End(error); });
        };
        [&]<std::size_t... Index>(std::index_sequence<Index...>) {
            (subscribe(std::get<Index>(streams), std::index_sequence<Index>()), ...);
        }(std::index_sequence_for<T...>());
    });
}
