#pragma once

#include <filesystem>
#include <string>
#include <vector>

// Small files in which the system tells about itself. What is missing reads as nothing.

std::string ReadLine(const std::filesystem::path& path); // the first one

// The part behind "name:" or "name=", without quotes, of the first line that begins with the name.
std::string ReadEntry(const std::filesystem::path& path, const std::string& name);

std::vector<std::filesystem::path> FilesIn(const std::filesystem::path& folder); // and folders
