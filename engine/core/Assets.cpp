#include "engine/core/Assets.h"

#include "engine/core/ProcessValue.h"

#include <mutex>

static std::mutex downloadedFoldersMutex; // assets are also loaded on workers
static ProcessValue<std::vector<std::filesystem::path>> downloadedFolders;

void SetDownloadedAssets(std::vector<std::filesystem::path> folders) {
    std::lock_guard lock(downloadedFoldersMutex);
    *downloadedFolders = std::move(folders);
}

static std::vector<std::filesystem::path> FindAssetFolders() {
    std::vector<std::filesystem::path> folders;
    for (std::filesystem::path folder = std::filesystem::read_symlink("/proc/self/exe");
         folder.has_relative_path();) {
        folder = folder.parent_path();
        folders.push_back(folder / "assets");
    }
    return folders;
}

static std::filesystem::path FindIn(
    const std::vector<std::filesystem::path>& folders, std::string_view name) {
    for (const std::filesystem::path& folder : folders)
        if (std::filesystem::path file = folder / name; std::filesystem::exists(file))
            return file;
    return {};
}

std::filesystem::path AssetFile(std::string_view name) {
    static const std::vector<std::filesystem::path> ownFolders = FindAssetFolders();
    if (std::filesystem::path file = FindIn(ownFolders, name); !file.empty())
        return file;
    std::lock_guard lock(downloadedFoldersMutex);
    const std::filesystem::path file = FindIn(*downloadedFolders, name);
    return file.empty() ? std::filesystem::path("assets") / name
                        : file; // missing, as whoever opens it will say
}
