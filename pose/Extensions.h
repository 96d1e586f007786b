#pragma once

#include <algorithm>
#include <initializer_list>
#include <type_traits>

namespace Extensions {

// Goes through the values of an enumeration and starts again after the last.
template <class T>
    requires std::is_enum_v<T>
T Next(T src, std::initializer_list<T> values) {
    const T* found = std::find(values.begin(), values.end(), src);
    const bool isLast = found == values.end() || found + 1 == values.end();
    return isLast ? *values.begin() : found[1];
}

} // namespace Extensions
