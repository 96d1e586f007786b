#pragma once // not used by the application yet

#include "engine/render/Texture.h"

#include <filesystem>
#include <memory>

namespace TextureUtils {

// The picture of a file, to be shown at any size.
inline std::shared_ptr<Texture> CreateFromPath(const std::filesystem::path& path) {
    return std::make_shared<Texture>(Image::Load(path), Mipmaps::Made);
}

} // namespace TextureUtils
