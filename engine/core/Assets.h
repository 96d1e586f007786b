#pragma once

#include <filesystem>
#include <string_view>
#include <vector>

// A file of the project, or one that the set-up has made in build/, such as "server/run". Both stand above
// the program. Empty if there is none.
std::filesystem::path ProjectFile(const std::filesystem::path& name);

// A file that comes with the application, such as "sounds/coin.ogg". Some are written by hand, others are
// made by the set-up: they lie in the folders `assets` of the project and of build/, above the program.
// What was downloaded comes after them.
std::filesystem::path AssetFile(std::string_view name);

// Folders with downloaded files. Holds for the running World.
void SetDownloadedAssets(std::vector<std::filesystem::path> folders);
