#pragma once

#include "foundation/content/AssetReference.h"

#include <map>
#include <optional>
#include <vector>

// What became of a reference.
struct AssetLoaderReference {
    std::optional<Task<std::any>> handle; // to wait for it; none once it was released

    bool hasSucceeded() const { return handle && handle->status() == TaskStatus::Succeeded; }

    // Empty until it is loaded, and if it is something else.
    template <class T> T GetResult() const {
        const T* result = hasSucceeded() ? std::any_cast<T>(&handle->result()) : nullptr;
        return result ? *result : T();
    }
};

// Keeps what a component or a screen needs for a while: loading begins early, the result is looked up later,
// and released when its owner goes.
class AssetLoader {
public:
    using Entry = std::shared_ptr<AssetLoaderReference>;

    void LoadReference(const AssetReferencePtr& reference); // anew, if it was loaded before
    void LoadReferences(const std::vector<AssetReferencePtr>& references);

    Entry FindReference(const AssetReferencePtr& reference) const; // none if it was never loaded

    // What is still loading stays.
    void ReleaseReference(const AssetReferencePtr& reference, bool removeEntryOnRelease);
    void ReleaseReferences(const std::vector<AssetReferencePtr>& references);
    void ReleaseAllReferences(); // and forgets those, too

private:
    std::map<AssetReferencePtr, Entry> assetsDictionary_;
};
