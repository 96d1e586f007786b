#pragma once

#include <cstdint>
#include <string>
#include <vector>

// Files that a scene needs and that do not come with the application: pictures, sounds, videos. Scenes are
// code and are always there.

struct PackageFile {
    std::string name; // by which AssetFile finds it
    std::int64_t size = 0;
    std::string checksum; // SHA-256
};

struct Package {
    std::string key;     // the name of the scene
    std::string address; // of the folder that serves the files: a path or "https://..."
    std::vector<PackageFile> files;
};

// The list of packages comes from outside: what is wrong in it is left out, with an error line.
std::vector<Package> ReadPackages(const std::string& json);
