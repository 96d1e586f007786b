/*
 * Finds files that came with the application, or at a complete path, and reads them whole into
 * memory.
 */
#include "pose/networks/FileUtils.h"

#include "engine/core/Assets.h"

#include <fstream>

bool FileUtils::IsPathRooted(const std::filesystem::path& path) {
    return path.is_absolute() || path.native().starts_with("jar:file:");
}

std::filesystem::path FileUtils::FullPath(const std::filesystem::path& path) {
    return IsPathRooted(path) ? path : AssetFile(path.string());
}

std::vector<std::uint8_t> FileUtils::LoadFile(const std::filesystem::path& path) {
    std::ifstream file(FullPath(path), std::ios::binary | std::ios::ate);
    if (!file)
        return {};
    // Opened at the end, so the position is the size. A failed tellg gives -1, which becomes 0.
    std::vector<std::uint8_t> bytes(std::size_t(std::max<std::streamoff>(file.tellg(), 0)));
    file.seekg(0);
    file.read(reinterpret_cast<char*>(bytes.data()), std::streamsize(bytes.size()));
    // A file that was read only in part counts as unreadable.
    return file ? bytes : std::vector<std::uint8_t>();
}
