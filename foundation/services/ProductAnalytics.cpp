/*
 * Joins the registered properties to each tracked event and writes the result.
 */
#include "foundation/services/ProductAnalytics.h"

void ProductAnalytics::Track(const std::string& eventName, const Json& properties) {
    // A copy, so an event's own properties win without changing the registered ones.
    Json all = superProperties_;
    if (properties.is_object())
        all.update(properties);
    file_.Write({{"event", eventName}, {"properties", all}});
}

void ProductAnalytics::Reset() {
    superProperties_.clear();
    Write("reset", true);
}
