#pragma once

#include <filesystem>
#include <string>
#include <string_view>

// SHA-256 as 64 digits, lower case.
std::string ChecksumOf(std::string_view bytes);
std::string ChecksumOfFile(const std::filesystem::path& path); // throws std::filesystem::filesystem_error
