#include "engine/storage/Json.h"

#include <fmt/format.h>

template class nlohmann::basic_json<nlohmann::ordered_map>;

// The library copies and writes values by calling itself for each level, and nobody needs many.
static void RefuseDeepNesting(std::string_view text) {
    constexpr int limit = 500;
    int depth = 0;
    bool isInText = false;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const char character = text[i];
        if (character == '"')
            isInText = !isInText;
        else if (isInText)
            i += character == '\\';
        else if (character == '[' || character == '{')
            ++depth;
        else if (character == ']' || character == '}')
            --depth;
        if (depth > limit)
            throw JsonError("The JSON is nested too deeply");
    }
}

Json ParseJson(std::string_view text) {
    RefuseDeepNesting(text);
    try {
        return Json::parse(text);
    } catch (const Json::parse_error& error) {
        throw JsonError(fmt::format("The text is not valid JSON at byte {}", error.byte));
    }
}

std::string WriteJson(const Json& value, JsonLayout layout) {
    return value.dump(layout == JsonLayout::Indented ? 2 : -1, ' ', false, Json::error_handler_t::replace);
}

static void Expect(bool isExpected, const Json& value, std::string_view kind) {
    if (!isExpected)
        throw JsonError(fmt::format("Expected {}, found {}", kind, value.type_name()));
}

template <class T> static T ReadWholeNumber(const Json& value) {
    Expect(value.is_number_integer(), value, "a whole number");
    const bool fits = value.is_number_unsigned() ? std::in_range<T>(value.get<std::uint64_t>())
                                                 : std::in_range<T>(value.get<std::int64_t>());
    if (!fits)
        throw JsonError(fmt::format("The number {} is out of range", WriteJson(value)));
    return value.get<T>();
}

template <> bool ReadJson<bool>(const Json& value) {
    Expect(value.is_boolean(), value, "true or false");
    return value.get<bool>();
}

template <> std::int32_t ReadJson<std::int32_t>(const Json& value) {
    return ReadWholeNumber<std::int32_t>(value);
}

template <> std::int64_t ReadJson<std::int64_t>(const Json& value) {
    return ReadWholeNumber<std::int64_t>(value);
}

template <> double ReadJson<double>(const Json& value) {
    Expect(value.is_number(), value, "a number");
    return value.get<double>();
}

template <> float ReadJson<float>(const Json& value) { return static_cast<float>(ReadJson<double>(value)); }

template <> std::string ReadJson<std::string>(const Json& value) {
    Expect(value.is_string(), value, "a text");
    return value.get<std::string>();
}

const Json* FindMember(const Json& object, std::string_view name) {
    if (!object.is_object())
        return nullptr;
    const auto member = object.find(name);
    return member == object.end() || member->is_null() ? nullptr : &*member;
}

const Json& GetMember(const Json& object, std::string_view name) {
    Expect(object.is_object(), object, "an object");
    const auto member = object.find(name);
    if (member == object.end())
        throw JsonError(fmt::format("The member \"{}\" is missing", name));
    return *member;
}

void ThrowForMember(std::string_view name, const JsonError& error) {
    throw JsonError(fmt::format("{}: {}", name, error.what()));
}
