#pragma once

#include "engine/scene/Ref.h"
#include "foundation/content/AssetLoader.h"

class UIImage;

// Loads a mod's picture into an image, and releases it when another is wanted or its owner goes.
class ModPictureLoader {
public:
    explicit ModPictureLoader(std::string kindOfImage)
        : kind_(std::move(kindOfImage)) {} // for errors: "icon"

    // Nothing without a reference or an image. If it fails, that is logged and the image stays as it is.
    void Show(const AssetReferencePtr& reference, const Ref<UIImage>& image);

    operator const CancellationToken&() const { return loading_; }

private:
    Task<void> Load(Ref<UIImage> image);

    const std::string kind_;
    AssetLoader assetLoader_;
    AssetReferencePtr reference_;
    Lifetime loading_;
};
