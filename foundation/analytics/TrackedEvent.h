#pragma once

#include "engine/core/Names.h"
#include "foundation/analytics/AnalyticsManager.h"
#include "foundation/catalogue/GameId.h"

#include <array>
#include <concepts>
#include <optional>
#include <string_view>

namespace Analytics {

using Text = std::string_view;

// Numbers, texts and enumerations are sent under a key. Everything else brings properties of its own: a game,
// a tile, a session.
template <class T>
constexpr bool HasKey = std::is_arithmetic_v<T> || std::is_enum_v<T> || std::same_as<T, Text>;
template <class T> constexpr bool HasKey<std::optional<T>> = true;

template <class T> void AddValue(Json& properties, std::string_view key, const T& value) {
    if constexpr (std::same_as<T, GameId>)
        properties[key] = GameIdMethods::StringValue(value);
    else if constexpr (std::is_enum_v<T>)
        properties[key] = NameOf(value);
    else
        properties[key] = value;
}

template <class T> void AddValue(Json& properties, std::string_view key, const std::optional<T>& value) {
    if (value)
        AddValue(properties, key, *value);
}

inline void AddProperties(Json& properties, const Json& others) {
    if (others.is_object())
        properties.update(others);
}

template <class T> void AddProperties(Json& properties, const T& owner) {
    AddProperties(properties, owner.analyticsProperties());
}

template <class T> void AddProperties(Json& properties, const T* owner) {
    if (owner)
        AddProperties(properties, *owner);
}

// A kind of event, as a row of a table that can be called like a function:
//
//     constexpr TrackedEvent<ActivityBase, bool> TrackStartVideoSharing {
//         "start_video_sharing", "is_personal_best"};
//
//     Analytics::TrackStartVideoSharing(*activity, true);
//
// The keys are those of the values that have one, in their order. An empty optional is not sent.
template <class... Values> class TrackedEvent {
public:
    static constexpr std::size_t keyCount = (0 + ... + HasKey<Values>);

    template <class... Keys>
        requires(sizeof...(Keys) == keyCount)
    consteval TrackedEvent(std::string_view name, Keys... keys) : name_(name), keys_ {keys...} {}

    void operator()(const Values&... values) const {
        Json properties = sizeof...(Values) > 0 ? Json::object() : Json();
        auto key = keys_.begin();
        const auto add = [&](const auto& value) {
            if constexpr (HasKey<std::remove_cvref_t<decltype(value)>>)
                AddValue(properties, *key++, value);
            else
                AddProperties(properties, value);
        };
        (add(values), ...);
        AnalyticsManager::shared().TrackEvent(std::string(name_), properties);
    }

private:
    std::string_view name_;
    std::array<std::string_view, keyCount> keys_;
};

} // namespace Analytics
