#include "engine/core/Assets.h"

#include "engine/core/ProcessValue.h"

#include <mutex>

static std::mutex downloadedFoldersMutex; // assets are also loaded on workers
static ProcessValue<std::vector<std::filesystem::path>> downloadedFolders;

void SetDownloadedAssets(std::vector<std::filesystem::path> folders) {
    std::lock_guard lock(downloadedFoldersMutex);
    *downloadedFolders = std::move(folders);
}

static std::vector<std::filesystem::path> FindFoldersAboveProgram() {
    std::vector<std::filesystem::path> folders;
    for (std::filesystem::path folder = std::filesystem::read_symlink("/proc/self/exe");
         folder.has_relative_path();) {
        folder = folder.parent_path();
        folders.push_back(folder);
    }
    return folders;
}

static std::filesystem::path FindIn(
    const std::vector<std::filesystem::path>& folders, const std::filesystem::path& name) {
    for (const std::filesystem::path& folder : folders)
        if (std::filesystem::path file = folder / name; std::filesystem::exists(file))
            return file;
    return {};
}

std::filesystem::path ProjectFile(const std::filesystem::path& name) {
    static const std::vector<std::filesystem::path> folders = FindFoldersAboveProgram();
    return FindIn(folders, name);
}

std::filesystem::path AssetFile(std::string_view name) {
    const std::filesystem::path ownName = std::filesystem::path("assets") / name;
    if (std::filesystem::path file = ProjectFile(ownName); !file.empty())
        return file;
    std::lock_guard lock(downloadedFoldersMutex);
    const std::filesystem::path file = FindIn(*downloadedFolders, name);
    return file.empty() ? ownName : file; // missing, as whoever opens it will say
}
