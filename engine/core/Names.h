#pragma once

#include <array>
#include <cstddef>
#include <stdexcept>
#include <string_view>
#include <utility>

// Names as they stand in the code, for logs and reports. The compiler shows a template's arguments in the
// text of __PRETTY_FUNCTION__: "... [T = Timer]", "... [value = BatteryStatus::Full]".
//
// Analytics events and stored keys hold these names: renaming a value changes what is stored.

template <class T> consteval std::string_view TypeName() {
    constexpr std::string_view function = __PRETTY_FUNCTION__;
    constexpr std::size_t start = function.rfind("T = ") + 4;
    return function.substr(start, function.size() - 1 - start);
}

// Empty for a number without a name.
template <auto value> consteval std::string_view ValueName() {
    constexpr std::string_view function = __PRETTY_FUNCTION__;
    constexpr std::size_t start = function.rfind(' ') + 1;
    constexpr std::string_view name = function.substr(start, function.size() - 1 - start);
    return name.starts_with('(') ? std::string_view() : name.substr(name.rfind(':') + 1);
}

// Of an enumeration's value; empty for a number between the named ones. Throws beyond the numbers that it
// knows, since names are used as stored keys.
template <class Enumeration> constexpr std::string_view NameOf(Enumeration value) {
    constexpr std::size_t numberCount = 128;
    constexpr auto names = []<std::size_t... number>(std::index_sequence<number...>) {
        return std::array {ValueName<Enumeration(number)>()...};
    }(std::make_index_sequence<numberCount>());
    const auto number = std::size_t(value);
    if (number >= numberCount)
        throw std::out_of_range("NameOf knows the values from 0 to 127 only");
    return names[number];
}
