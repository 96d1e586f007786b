#pragma once

#include <cstdint>
#include <filesystem>
#include <vector>

namespace FileUtils {

// Whether it is complete. So is one into an archive of the application.
bool IsPathRooted(const std::filesystem::path& path);

// Of a file that came with the application. One that is complete stays as it is.
std::filesystem::path FullPath(const std::filesystem::path& path);

// Nothing if it can't be read.
std::vector<std::uint8_t> LoadFile(const std::filesystem::path& path);

} // namespace FileUtils
