#pragma once

#include "engine/content/ContentPackages.h"
#include "engine/core/World.h"
#include "engine/storage/Checksum.h"
#include "engine/testing/TestFolder.h"

// Gives the running World packages whose files lie in a folder: one file for each package.
class TestPackages {
public:
    struct Content {
        std::string key;
        std::string bytes;
        std::int64_t size = 0; // if it is more than is there
    };

    explicit TestPackages(const std::vector<Content>& contents, std::string address = {}) {
        std::vector<Package> packages;
        for (const Content& content : contents) {
            folder.Write(content.key, content.bytes);
            const auto size = std::max(content.size, std::int64_t(content.bytes.size()));
            packages.push_back({.key = content.key,
                .address = address.empty() ? folder.path().string() : address,
                .files = {{.name = content.key, .size = size, .checksum = ChecksumOf(content.bytes)}}});
        }
        World::Current().services.Get<ContentPackages>() = ContentPackages(packages);
    }

    TestFolder folder;
};
