#include "engine/content/Package.h"

#include "engine/core/Log.h"
#include "engine/storage/JsonRecord.h"

#include <fmt/format.h>

struct PackageList {
    std::vector<Json> packages;
};

// A name such as "../../.profile" would write over the player's own files.
static bool StaysInFolder(const std::filesystem::path& name) {
    const auto isPlain = [](const std::filesystem::path& part) {
        return !part.empty() && part != "." && part != "..";
    };
    const bool hasNul = name.native().find('\0') != std::string::npos; // the system would cut the name there
    return !name.empty() && !hasNul && name.is_relative() && std::all_of(name.begin(), name.end(), isPlain);
}

static Package ReadPackage(const Json& json) {
    Package package = FromJson<Package>(json);
    for (const PackageFile& file : package.files)
        if (!StaysInFolder(file.name) || file.size < 0)
            throw JsonError(
                fmt::format("A package has no place for a file \"{}\" of {} bytes", file.name, file.size));
    return package;
}

std::vector<Package> ReadPackages(const std::string& json) {
    std::vector<Package> packages;
    RunGuarded([&] {
        for (const Json& package : FromJson<PackageList>(ParseJson(json)).packages)
            RunGuarded([&] { packages.push_back(ReadPackage(package)); });
    });
    return packages;
}
