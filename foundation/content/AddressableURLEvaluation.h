#pragma once

#include <string>

// The two places that serve downloadable content. Each is a folder or a web address.
namespace AddressableURLEvaluation {

struct Buckets {
    std::string gcsBucketPath;
    std::string ossBucketPath; // the mirror
};

Buckets& buckets();

// From now on, packages are fetched from the bucket that is in use at that moment.
void SetInternalIdTransform();

// Addresses in the list of packages name no place: "BucketPath/Environment/farm".
std::string MyCustomTransform(std::string location);

} // namespace AddressableURLEvaluation
