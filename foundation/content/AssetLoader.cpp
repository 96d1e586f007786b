/*
 * Keeps one entry for each reference, found by the pointer and not by the name. Loading starts the
 * task at once and stores it, a lookup hands out the shared entry, and a release empties that
 * entry's handle.
 */
#include "foundation/content/AssetLoader.h"

#include "engine/core/Log.h"

void AssetLoader::LoadReference(const AssetReferencePtr& reference) {
    if (!reference)
        throw std::invalid_argument("reference");
    // Loading again puts a new entry in place, so whoever holds the old one keeps the old result.
    assetsDictionary_[reference] =
        std::make_shared<AssetLoaderReference>(AssetLoaderReference {reference->load()});
}

void AssetLoader::LoadReferences(const std::vector<AssetReferencePtr>& references) {
    for (const AssetReferencePtr& reference : references)
        LoadReference(reference);
}

AssetLoader::Entry AssetLoader::FindReference(const AssetReferencePtr& reference) const {
    const auto found = assetsDictionary_.find(reference);
    if (found == assetsDictionary_.end()) {
        Log(LogLevel::Error, "Attempt to find a reference that does not exist!");
        return nullptr;
    }
    const Entry entry = found->second;
    // A failure is logged at each lookup, and the entry is returned all the same.
    if (entry->handle && !entry->handle->IsRunning() && !entry->hasSucceeded())
        Log(LogLevel::Error, "AsyncOperation has failed");
    return entry;
}

void AssetLoader::ReleaseReference(const AssetReferencePtr& reference, bool removeEntryOnRelease) {
    const auto found = assetsDictionary_.find(reference);
    if (found == assetsDictionary_.end())
        return Log(LogLevel::Error, "Attempting to release a reference that does not exist!");
    AssetLoaderReference& entry = *found->second;
    if (!entry.handle)
        return Log(LogLevel::Error, "Attempting to release a handle that is invalid!");
    // A load that is running or has failed keeps both its handle and its entry.
    if (!entry.hasSucceeded())
        return;
    // The entry is shared, so those who looked it up earlier see it released, too.
    entry.handle.reset();
    if (removeEntryOnRelease)
        assetsDictionary_.erase(found);
}

void AssetLoader::ReleaseReferences(const std::vector<AssetReferencePtr>& references) {
    for (const AssetReferencePtr& reference : references)
        ReleaseReference(reference, true);
}

void AssetLoader::ReleaseAllReferences() {
    // Erasing an entry here would break the loop over the same map, hence the false.
    for (const auto& [reference, entry] : assetsDictionary_)
        ReleaseReference(reference, false);
    assetsDictionary_.clear();
}
