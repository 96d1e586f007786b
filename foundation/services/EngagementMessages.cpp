/*
 * Writes each message for the service as one JSON record, and converts between JSON values and the
 * lists of texts those messages carry.
 */
#include "foundation/services/EngagementMessages.h"

#include <fmt/format.h>

void EngagementMessages::LogCustomEvent(const std::string& eventName, const Texts& properties) {
    file_.Write({{"event", eventName}, {"properties", ToObject(properties)}});
}

void EngagementMessages::SetCustomUserAttribute(const std::string& key, const std::string& value) {
    file_.Write({{"attribute", key}, {"value", value}});
}

std::string TextOf(const Json& value) {
    // Strings are returned as they are, since writing them as JSON would add quotation marks.
    if (value.is_string())
        return value.get<std::string>();
    if (value.is_boolean())
        return value.get<bool>() ? "True" : "False";
    if (value.is_number_float())
        return fmt::format("{}", value.get<double>());
    // Whole numbers also end up here, so 3 becomes "3".
    return WriteJson(value);
}

EngagementMessages::Texts TextsOf(const Json& properties) {
    EngagementMessages::Texts texts;
    if (properties.is_object())
        for (const auto& [key, value] : properties.items())
            texts.emplace_back(key, TextOf(value));
    return texts;
}

Json ToObject(const EngagementMessages::Texts& texts) {
    Json object = Json::object();
    // Texts may hold a key twice; the later text then replaces the earlier one.
    for (const auto& [key, text] : texts)
        object[key] = text;
    return object;
}
