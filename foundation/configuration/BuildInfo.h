#pragma once

#include <optional>
#include <string>

// What the build wrote down about itself.
struct BuildInfo {
    std::string version;
    std::string buildTime;
    std::string androidVersionCode;
    std::string iosBuildNumber;

    static std::optional<BuildInfo> Load(); // none if the file is missing
};

std::string AppVersion(); // empty where nothing was written down
