/*
 * Parses two built-in payloads at the start and logs them, the first as JSON and the second
 * through a recursive printer. PrintOutObjectValues chooses the form by the kind of value, and
 * EntriesOf calls it again for each member of an object.
 */
#include "admin/devtools/ApplePushNotificationTester.h"

#include "engine/core/Log.h"

static constexpr const char* alertPayload = R"({"aps": {
    "alert": {"body": "This is a push notification message.", "action-loc-key": "slide to open",
        "loc-key": "Welcome to the game!", "loc-args": ["Ada", "Ben", "Cleo"],
        "launch-image": "launchFromPushImage.png"},
    "badge": 9, "sound": "pushNotificationSoundFile", "content-available": 3}})";

static constexpr const char* extraPayload = R"({"aps": {"alert": "This is a push notification message."},
    "extra": {"int": 12, "float": 13.356, "double": 3.1415926535897,
        "array": ["text", 3, 3.3335, {"key": "value"}],
        "nested": {"int": 212, "float": 213.356, "double": 23.1415926535897,
            "array": ["text", 33, 33.3335, {"key": "value"}]}}})";

// The last entry is followed by a comma too: an object with a = 1 becomes "{a : 1, }".
static std::string EntriesOf(const Json& dictionary) {
    std::string text;
    for (const auto& [key, value] : dictionary.items())
        text += key + " : " + ApplePushNotificationTester::PrintOutObjectValues(value) + ", ";
    return "{" + text + "}";
}

std::string ApplePushNotificationTester::PrintOutObjectValues(const Json& value) {
    if (value.is_object())
        return EntriesOf(value) + ",";
    // Strings appear without quotes; numbers, booleans and null are written as JSON.
    if (!value.is_array())
        return value.is_string() ? ReadJson<std::string>(value) : WriteJson(value);
    std::string text;
    for (const Json& item : value)
        text += PrintOutObjectValues(item) + ", ";
    // The ending brings its own comma, so a list inside another value is followed by two: "], , ".
    return "[" + text + "], ";
}

void ApplePushNotificationTester::OnStart() {
    Log(LogLevel::Line,
        "Push Notification event(aps): " + WriteJson(GetMember(ParseJson(alertPayload), "aps")));
    Log(LogLevel::Line,
        "Push Notification event(extra): " + EntriesOf(GetMember(ParseJson(extraPayload), "extra")));
}
