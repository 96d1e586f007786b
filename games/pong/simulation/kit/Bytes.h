#pragma once

#include <bit>
#include <cstring>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>

namespace VidirIror {

// The numbers in messages have their lowest byte first, as they have in memory.
static_assert(std::endian::native == std::endian::little);

template <class... Values> std::string ToBytes(const Values&... values) {
    static_assert((std::is_trivially_copyable_v<Values> && ...));
    std::string bytes;
    (bytes.append(reinterpret_cast<const char*>(&values), sizeof values), ...);
    return bytes;
}

// Takes a message apart, and throws where it is too short.
struct ByteReader {
    std::string_view rest;

    std::string_view Take(std::size_t count) {
        if (count > rest.size())
            throw std::runtime_error("A message is cut short");
        const std::string_view bytes = rest.substr(0, count);
        rest.remove_prefix(count);
        return bytes;
    }

    template <class Value> Value Take() {
        Value value;
        std::memcpy(&value, Take(sizeof value).data(), sizeof value);
        return value;
    }
};

} // namespace VidirIror
