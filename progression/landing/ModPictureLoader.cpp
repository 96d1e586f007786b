/*
 * Loads one picture at a time into an image; a new reference ends the load before it and releases
 * its asset.
 */
#include "progression/landing/ModPictureLoader.h"

#include "engine/ui/UIImage.h"

#include <fmt/format.h>

void ModPictureLoader::Show(const AssetReferencePtr& reference, const Ref<UIImage>& image) {
    if (!reference || !image || reference == reference_)
        return;
    // A fresh Lifetime cancels a load still under way, which could otherwise put the former
    // picture over the new one.
    loading_ = Lifetime();
    assetLoader_.ReleaseAllReferences();
    reference_ = reference;
    Forget(Load(image));
}

Task<void> ModPictureLoader::Load(Ref<UIImage> image) {
    assetLoader_.LoadReference(reference_);
    const AssetLoader::Entry entry = assetLoader_.FindReference(reference_);
    if (!entry || !entry->handle)
        throw std::runtime_error(fmt::format("Unable to mod {} image: {}", kind_, reference_->name));
    co_await Outcome(*entry->handle);
    const PictureRef picture = entry->GetResult<PictureRef>();
    if (!picture)
        throw std::runtime_error(fmt::format("Unable to load mod {} image: {}", kind_, reference_->name));
    // The image may have gone while the picture was loading.
    if (image)
        image->picture = picture;
}
