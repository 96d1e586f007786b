#include "engine/core/Assets.h"

std::filesystem::path AssetFile(std::string_view name) {
    static const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe");
    for (std::filesystem::path folder = program; folder.has_relative_path();) {
        folder = folder.parent_path();
        if (std::filesystem::path file = folder / "assets" / name; std::filesystem::exists(file))
            return file;
    }
    return std::filesystem::path("assets") / name; // missing, as whoever opens it will say
}
