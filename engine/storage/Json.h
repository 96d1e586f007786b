#pragma once

#include <cstdint>
#include <nlohmann/json.hpp>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

// JSON as the library has it, members in the order of the text, with two ways to read it: strictly,
// where anything but the expected value is an error that names the member, and leniently, where a
// member that is missing or null reads as nothing. Text is read and written here alone, since the
// library's templates for that are slow to compile.
using Json = nlohmann::ordered_json;

extern template class nlohmann::basic_json<nlohmann::ordered_map>; // compiled once, for the same reason

class JsonError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

Json ParseJson(std::string_view text); // JsonError if that is not JSON

enum class JsonLayout { Compact, Indented };

// Numbers read back exactly. Bytes that are no UTF-8 become replacement characters.
std::string WriteJson(const Json& value, JsonLayout layout = JsonLayout::Compact);

// JsonError unless the value is of that kind and fits. For bool, std::int32_t, std::int64_t, float,
// double, std::string.
template <class T> T ReadJson(const Json& value);

// None if the member is missing or null, or if there is no object at all.
const Json* FindMember(const Json& object, std::string_view name);

// JsonError if the member is missing. It may be null.
const Json& GetMember(const Json& object, std::string_view name);

[[noreturn]] void ThrowForMember(std::string_view name, const JsonError& error);

template <class T> T ReadMember(const Json& object, std::string_view name) {
    const Json& member = GetMember(object, name);
    try {
        return ReadJson<T>(member);
    } catch (const JsonError& error) {
        ThrowForMember(name, error);
    }
}

// Missing and null give nothing; a value of another kind is still an error.
template <class T> std::optional<T> ReadOptionalMember(const Json& object, std::string_view name) {
    const Json* member = FindMember(object, name);
    return member ? std::optional<T>(ReadMember<T>(object, name)) : std::nullopt;
}

template <> bool ReadJson<bool>(const Json& value);
template <> std::int32_t ReadJson<std::int32_t>(const Json& value);
template <> std::int64_t ReadJson<std::int64_t>(const Json& value);
template <> float ReadJson<float>(const Json& value);
template <> double ReadJson<double>(const Json& value);
template <> std::string ReadJson<std::string>(const Json& value);
