#pragma once // not used by the application yet

#include "engine/core/Names.h"

#include <type_traits>

namespace Extensions {

// Goes through the values of an enumeration that counts from 0, and starts again after the last.
template <class T>
    requires std::is_enum_v<T>
constexpr T Next(T src) {
    const T next = T(int(src) + 1);
    return NameOf(next).empty() ? T(0) : next;
}

} // namespace Extensions
