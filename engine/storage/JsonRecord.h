#pragma once

#include "engine/core/DateTime.h"
#include "engine/core/Fields.h"
#include "engine/storage/Json.h"

#include <memory>
#include <optional>
#include <vector>

class UnreadableDate : public JsonError {
public:
    explicit UnreadableDate(std::string dateText)
        : JsonError("Expected a date and time as yyyy-MM-ddTHH:mm:ss.fffZ"), text(std::move(dateText)) {}

    const std::string text;
};

// Plain structs as JSON objects: each field is the member of its name, in the order of declaration.
//
//     struct Rating { float value; std::optional<int> games; };
//     ToJson(Rating {1.5f}) == ParseJson(R"({"value":1.5,"games":null})")
//
// Fields may be texts, numbers, true or false, DateTime, Json, other such structs, and vectors,
// optionals and shared pointers of them.

template <class T> constexpr bool IsVector = false;
template <class T> constexpr bool IsVector<std::vector<T>> = true;

template <class T> constexpr bool IsOptional = false;
template <class T> constexpr bool IsOptional<std::optional<T>> = true;

template <class T> constexpr bool IsSharedPointer = false;
template <class T> constexpr bool IsSharedPointer<std::shared_ptr<T>> = true;

template <class T> constexpr bool IsJsonRecord = std::is_aggregate_v<T>;

template <class T> Json ToJson(const T& value);

// A type that is sometimes left out has a function of its own.
template <class T> void WriteField(Json& object, std::string_view name, const T& value) {
    object.emplace(name, ToJson(value));
}

template <class T> Json ToJson(const T& value) {
    if constexpr (IsOptional<T> || IsSharedPointer<T>) {
        return value ? ToJson(*value) : Json();
    } else if constexpr (IsVector<T>) {
        Json array = Json::value_t::array;
        for (const auto& element : value)
            array.push_back(ToJson(element));
        return array;
    } else if constexpr (IsJsonRecord<T>) {
        Json object = Json::value_t::object;
        ForEachField(
            value, [&](std::string_view name, const auto& field) { WriteField(object, name, field); });
        return object;
    } else if constexpr (std::is_same_v<T, DateTime>) {
        return value.Text();
    } else {
        return value;
    }
}

// Members without a field are ignored. A field keeps its default if the member is missing, or if it is
// null and the field cannot be empty. JsonError if a member is of another kind.
template <class T> T FromJson(const Json& json) {
    if constexpr (IsOptional<T>) {
        return json.is_null() ? T() : T(FromJson<typename T::value_type>(json));
    } else if constexpr (IsSharedPointer<T>) {
        using Value = std::remove_const_t<typename T::element_type>;
        return json.is_null() ? T() : std::make_shared<Value>(FromJson<Value>(json));
    } else if constexpr (IsVector<T>) {
        if (!json.is_array())
            throw JsonError("Expected a list");
        T elements;
        for (const Json& element : json)
            elements.push_back(FromJson<typename T::value_type>(element));
        return elements;
    } else if constexpr (IsJsonRecord<T>) {
        if (!json.is_object())
            throw JsonError("Expected an object");
        T record {};
        ForEachField(record, [&]<class Field>(std::string_view name, Field& field) {
            const auto member = json.find(name);
            constexpr bool canBeEmpty = IsOptional<Field> || IsSharedPointer<Field>;
            try {
                if (member != json.end() && (canBeEmpty || !member->is_null()))
                    field = FromJson<Field>(*member);
            } catch (const JsonError& error) {
                ThrowForMember(name, error);
            }
        });
        return record;
    } else if constexpr (std::is_same_v<T, DateTime>) {
        const std::string text = ReadJson<std::string>(json);
        const std::optional<DateTime> time = DateTime::Parse(text);
        return time ? *time : throw UnreadableDate(text);
    } else if constexpr (std::is_same_v<T, Json>) {
        return json;
    } else {
        return ReadJson<T>(json);
    }
}
