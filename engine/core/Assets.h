#pragma once

#include <filesystem>
#include <string_view>
#include <vector>

// A file of the project, or one that the set-up has made in build/, such as "server/run". Both stand above
// the program. Empty if there is none.
std::filesystem::path ProjectFile(const std::filesystem::path& name);

std::filesystem::path ProjectFolder();

// Every folder named `assets`: that of build/ with what the set-up has made, that of the project, and those
// that games and other folders have of their own.
const std::vector<std::filesystem::path>& AssetFolders();

// A file that comes with the application, such as "sounds/coin.ogg", from the first of these that has it.
// What was downloaded comes after them.
std::filesystem::path AssetFile(std::string_view name);

// Folders with downloaded files. Holds for the running World.
void SetDownloadedAssets(std::vector<std::filesystem::path> folders);
