#pragma once

#include <filesystem>

// Where the application keeps what it writes. Both folders exist when they are named here.

std::filesystem::path DataFolder();  // what the user would miss
std::filesystem::path CacheFolder(); // what can be made or fetched again

// In place of the user's own folders. Holds for the running World.
void SetDataFolder(const std::filesystem::path& folder);
