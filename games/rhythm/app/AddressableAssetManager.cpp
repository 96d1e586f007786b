/*
 * Turns relative paths into addresses under the configured root and loads the songs and videos
 * found there. GetMusic and GetInstructionVideo build the address, then both go through LoadAsset,
 * which checks the file and logs the time taken. zuConfig must be set before a path is built.
 */
#include "games/rhythm/app/AddressableAssetManager.h"

#include "engine/audio/AudioClip.h"
#include "engine/core/Assets.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"

#include <fmt/format.h>
#include <stdexcept>

namespace Rhythm {

// Leaves exactly one slash at the joint: "root//" and "/songs/a" give "root/songs/a". Slashes
// elsewhere are kept.
std::string AddressableAssetManager::GetAddressableFullPath(std::string_view relativePath) const {
    std::string_view root = zuConfig->musicGameRootPathForAddressable;
    while (root.ends_with('/'))
        root.remove_suffix(1);
    while (relativePath.starts_with('/'))
        relativePath.remove_prefix(1);
    return fmt::format("{}/{}", root, relativePath);
}

std::optional<std::string> AddressableAssetManager::GetInstructionalVideoFullAddressablePath(
    std::string_view relativePath) const {
    // An empty path means that there is no video; joined to the root it would name the folder.
    return relativePath.empty() ? std::nullopt : std::optional(GetAddressableFullPath(relativePath));
}

template <class T> Task<std::shared_ptr<T>> AddressableAssetManager::LoadAsset(std::string address) {
    Log(LogLevel::Line, "Loading asset: " + address);
    const double start = Now().realSeconds();
    const std::filesystem::path file = AssetFile(address);
    if (!std::filesystem::is_regular_file(file))
        throw std::runtime_error("There is no asset " + address);

    std::shared_ptr<T> asset;
    // The branches yield different types, so the choice must be made at compile time. A video gets
    // just its path here, and its content is not read.
    if constexpr (std::is_same_v<T, AudioClip>)
        asset = co_await AudioClip::LoadAndCheck(file);
    else
        asset = std::make_shared<VideoClip>(VideoClip {file});
    Log(LogLevel::Line,
        fmt::format("Loaded asset: {} loadingTime={}s", address, Now().realSeconds() - start));
    co_return asset;
}

// The template's body is in this source file, so other files can link only to the types
// instantiated here.
template Task<std::shared_ptr<AudioClip>> AddressableAssetManager::LoadAsset(std::string);
template Task<std::shared_ptr<VideoClip>> AddressableAssetManager::LoadAsset(std::string);

Task<std::shared_ptr<AudioClip>> AddressableAssetManager::GetMusic(std::string addressableAddress) {
    return LoadAsset<AudioClip>(GetAddressableFullPath(addressableAddress));
}

Task<std::shared_ptr<VideoClip>> AddressableAssetManager::GetInstructionVideo(std::string relativePath) {
    const std::optional<std::string> address = GetInstructionalVideoFullAddressablePath(relativePath);
    if (!address)
        co_return nullptr;
    co_return co_await LoadAsset<VideoClip>(*address);
}

} // namespace Rhythm
