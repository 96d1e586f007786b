#pragma once // not used by the application yet

#include "engine/core/Fields.h"
#include "engine/storage/Json.h"

#include <any>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// What the types of the backend's schema hold. Everything may be missing, except plain numbers, booleans
// and enumerations.
namespace GraphQLCodeGen::Types {

using Text = std::optional<std::string>;
using Any = Json; // dates, files, objects
template <class T> using Object = std::shared_ptr<T>;
template <class T> using List = std::shared_ptr<std::vector<T>>;

// A property of an input that the backend insists on.
template <class T> struct Required : T {
    using T::T;
    using T::operator=;
};

template <class T> constexpr bool IsRequired = std::is_arithmetic_v<T> || std::is_enum_v<T>;
template <class T> constexpr bool IsRequired<Required<T>> = true;

// The properties of an input that are set, and those that have to be, by name.
using InputObject = std::vector<std::pair<std::string_view, std::any>>;

template <class Input> InputObject GetInputObject(const Input& input) {
    InputObject object;
    ForEachField(input, [&]<class T>(std::string_view name, const T& value) {
        if constexpr (IsRequired<T>)
            object.emplace_back(name, value);
        else if (value != T())
            object.emplace_back(name, value);
    });
    return object;
}

} // namespace GraphQLCodeGen::Types
