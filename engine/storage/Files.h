#pragma once

#include <filesystem>
#include <string>
#include <string_view>

// Whole files. Errors are thrown as std::filesystem::filesystem_error. From any thread.

std::string ReadFile(const std::filesystem::path& path);

// The new content takes the place of the old one in one step, and waits for the disk.
void ReplaceFile(const std::filesystem::path& path, std::string_view content);

// The same with the content of another file, which may be large.
void CopyFile(const std::filesystem::path& source, const std::filesystem::path& target);
