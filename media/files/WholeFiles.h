#pragma once

#include <filesystem>

// Files that appear under their names only when they are complete. What has the new name already stays as it
// is. Errors are thrown as std::filesystem::filesystem_error. For workers.

void CopyFileIfNew(const std::filesystem::path& source, const std::filesystem::path& copy);

// Fails if there is a file of the new name.
void MoveFileToNewName(const std::filesystem::path& source, const std::filesystem::path& destination);
