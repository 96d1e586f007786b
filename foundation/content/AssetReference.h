#pragma once

#include "engine/async/Task.h"

#include <any>
#include <functional>
#include <memory>
#include <string>

// Names a file that is loaded when it is wanted. Scenes make one for each and hand it on: an AssetLoader
// knows it by its identity, not by its name.
struct AssetReference {
    std::string name;
    std::function<Task<std::any>()> load;
};

using AssetReferencePtr = std::shared_ptr<const AssetReference>;

AssetReferencePtr PictureAsset(const std::string& name); // gives a PictureRef
AssetReferencePtr SoundAsset(const std::string& name);   // gives a std::shared_ptr<AudioClip>
