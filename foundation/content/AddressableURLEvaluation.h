#pragma once

#include <string>

// The two places that serve downloadable content. Each is a folder or a web address.
namespace AddressableURLEvaluation {

struct Buckets {
    std::string gcsBucketPath;
    std::string ossBucketPath; // the mirror
};

Buckets& buckets();

} // namespace AddressableURLEvaluation
