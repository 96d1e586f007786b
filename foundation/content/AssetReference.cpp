/*
 * Makes references whose load function knows its file but touches it only when called, and starts
 * a new load at each call. The results are wrapped in std::any, so that one loader can keep
 * pictures and sounds alike.
 */
#include "foundation/content/AssetReference.h"

#include "engine/audio/AudioClip.h"
#include "engine/core/Assets.h"
#include "engine/render/Picture.h"

static Task<std::any> LoadPicture(std::filesystem::path file) {
    // Reading the image happens on a worker to keep the main thread free; the texture is made back
    // on the main thread.
    co_await OnWorker();
    const Image image = Image::Load(file);
    co_await OnMainThread();
    co_return PictureRef(std::make_shared<Texture>(image, Mipmaps::Made));
}

static Task<std::any> LoadSound(std::filesystem::path file) {
    co_return co_await AudioClip::LoadAndCheck(std::move(file));
}

static AssetReferencePtr Make(const std::string& name, std::function<Task<std::any>()> load) {
    return std::make_shared<AssetReference>(AssetReference {name, std::move(load)});
}

AssetReferencePtr PictureAsset(const std::string& name) {
    // The name is captured by copy, since load may run long after this call has returned.
    return Make(name, [name] { return LoadPicture(AssetFile(name + ".png")); });
}

AssetReferencePtr SoundAsset(const std::string& name) {
    return Make(name, [name] { return LoadSound(AssetFile("sounds/" + name + ".ogg")); });
}
