#pragma once

#include <cstdint>
#include <filesystem>
#include <vector>

namespace FileUtils {

// A file that came with the application, or any other with its full path. Nothing if it can't be read.
std::vector<std::uint8_t> LoadFile(const std::filesystem::path& path);

} // namespace FileUtils
