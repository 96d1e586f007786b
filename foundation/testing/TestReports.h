/*
 * Reads the analytics service file and picks out the properties or the names of events, in the
 * order of the file.
 */
#pragma once

#include "foundation/services/ServiceFile.h"

#include <string>
#include <vector>

// What the application has reported, for tests: `Reported("end_recording").at(0)["duration"]`.

inline std::vector<Json> Reported(const std::string& eventName) {
    std::vector<Json> properties;
    // The file is read anew on each call, so a result holds what was there at that moment.
    for (const Json& record : ServiceFile("analytics").Read())
        if (record.value("event", "") == eventName)
            properties.push_back(record.at("properties"));
    return properties;
}

inline std::vector<std::string> ReportedNames() {
    std::vector<std::string> names;
    for (const Json& record : ServiceFile("analytics").Read())
        if (record.contains("event"))
            names.push_back(record.at("event").get<std::string>());
    return names;
}
