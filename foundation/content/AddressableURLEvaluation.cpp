/*
 * Turns package addresses that name no place into real ones, by filling in the bucket path and the
 * environment's name. Both are looked up at each call, so a changed default bucket counts from the
 * next address on.
 */
#include "foundation/content/AddressableURLEvaluation.h"

#include "engine/content/ContentPackages.h"
#include "engine/core/ProcessValue.h"
#include "foundation/Logger.h"
#include "foundation/configuration/Utils.h"
#include "foundation/settings/PlayerPrefsStore.h"

static constexpr std::string_view bucketPathTag = "BucketPath";
static constexpr std::string_view environmentTag = "Environment";

static ProcessValue<AddressableURLEvaluation::Buckets> knownBuckets;

AddressableURLEvaluation::Buckets& AddressableURLEvaluation::buckets() { return *knownBuckets; }

void AddressableURLEvaluation::SetInternalIdTransform() { Packages().resolveAddress = MyCustomTransform; }

static void Replace(std::string& text, std::string_view tag, const std::string& value) {
    // The search goes on behind the inserted value, so a value that contains the tag itself cannot
    // keep the loop going forever.
    for (std::size_t offset = text.find(tag); offset != text.npos;
         offset = text.find(tag, offset + value.size()))
        text.replace(offset, tag.size(), value);
}

std::string AddressableURLEvaluation::MyCustomTransform(std::string location) {
    // The bucket path goes in first, so an "Environment" within it is filled in as well.
    Replace(location, bucketPathTag, PlayerPrefsStore::addressableDefaultBucketPath());
    Replace(location, environmentTag, Utils::environmentLongName());
    Logger::Log("[Addressable] internalId: " + location);
    return location;
}
