/*
 * Reads the build's own record from a JSON file at each call, without keeping it; without the file
 * the version is an empty string.
 */
#include "foundation/configuration/BuildInfo.h"

#include "engine/core/Assets.h"
#include "engine/storage/Files.h"
#include "engine/storage/JsonRecord.h"

std::optional<BuildInfo> BuildInfo::Load() {
    const std::filesystem::path file = ProjectFile("BuildInfo.json");
    if (!std::filesystem::exists(file))
        return std::nullopt;
    return FromJson<BuildInfo>(ParseJson(ReadFile(file)));
}

std::string AppVersion() { return BuildInfo::Load().value_or(BuildInfo()).version; }
