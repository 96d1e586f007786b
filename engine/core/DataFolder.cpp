#include "engine/core/DataFolder.h"

#include "engine/core/ProcessValue.h"

#include <cstdlib>

static ProcessValue<std::filesystem::path> chosenFolder;

// The user's own folder of that kind, as the desktop defines it.
static std::filesystem::path UserFolder(const char* variable, const char* usualPlace) {
    const char* folder = std::getenv(variable);
    if (folder && *folder)
        return folder;
    const char* home = std::getenv("HOME");
    return std::filesystem::path(home ? home : ".") / usualPlace;
}

static std::filesystem::path Ensure(std::filesystem::path folder) {
    std::filesystem::create_directories(folder);
    return folder;
}

std::filesystem::path DataFolder() {
    return Ensure(
        chosenFolder->empty() ? UserFolder("XDG_DATA_HOME", ".local/share") / "zumalo" : *chosenFolder);
}

std::filesystem::path CacheFolder() {
    return Ensure(
        chosenFolder->empty() ? UserFolder("XDG_CACHE_HOME", ".cache") / "zumalo" : *chosenFolder / "cache");
}

void SetDataFolder(const std::filesystem::path& folder) { *chosenFolder = std::filesystem::absolute(folder); }
