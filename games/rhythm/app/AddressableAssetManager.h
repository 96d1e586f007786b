#pragma once

#include "engine/async/Task.h"
#include "games/rhythm/app/Singleton.h"
#include "games/rhythm/app/ZUConfig.h"

#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

class AudioClip;

namespace Rhythm {

// A video is played from its file.
struct VideoClip {
    std::filesystem::path file;
};

// Finds and loads the game's large assets: songs and videos.
class AddressableAssetManager : public Singleton<AddressableAssetManager> {
public:
    ZUConfigPtr zuConfig; // set by the scene

    std::string GetAddressableFullPath(std::string_view relativePath) const;
    std::optional<std::string> GetInstructionalVideoFullAddressablePath(std::string_view relativePath) const;

    // For AudioClip and VideoClip. Fails if there is no such asset.
    template <class T> Task<std::shared_ptr<T>> LoadAsset(std::string address);

    Task<std::shared_ptr<AudioClip>> GetMusic(std::string addressableAddress);
    Task<std::shared_ptr<VideoClip>> GetInstructionVideo(std::string relativePath); // none for an empty path
};

} // namespace Rhythm
