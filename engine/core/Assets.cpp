#include "engine/core/Assets.h"

#include "engine/core/ProcessValue.h"

#include <algorithm>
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

std::filesystem::path ProjectFolder() { return ProjectFile("CMakePresets.json").parent_path(); }

static void CollectAssetFolders(
    const std::filesystem::path& parent, std::vector<std::filesystem::path>& found) {
    std::error_code isUnreadable;
    for (const auto& entry : std::filesystem::directory_iterator(parent, isUnreadable)) {
        const std::string name = entry.path().filename();
        if (!entry.is_directory() || name.starts_with('.') || name == "build")
            continue;
        if (name == "assets")
            found.push_back(entry.path());
        else
            CollectAssetFolders(entry.path(), found);
    }
}

static std::vector<std::filesystem::path> FindAssetFolders() {
    const std::filesystem::path project = ProjectFolder();
    std::vector<std::filesystem::path> folders;
    CollectAssetFolders(project, folders);
    std::sort(folders.begin(), folders.end());
    folders.insert(folders.begin(), project / "build/assets");
    return folders;
}

const std::vector<std::filesystem::path>& AssetFolders() {
    static const std::vector<std::filesystem::path> folders = FindAssetFolders();
    return folders;
}

std::filesystem::path AssetFile(std::string_view name) {
    if (std::filesystem::path file = FindIn(AssetFolders(), name); !file.empty())
        return file;
    std::lock_guard lock(downloadedFoldersMutex);
    const std::filesystem::path file = FindIn(*downloadedFolders, name);
    return file.empty() ? std::filesystem::path("assets") / name
                        : file; // missing, as whoever opens it will say
}
