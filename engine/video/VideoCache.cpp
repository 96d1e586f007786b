#include "engine/video/VideoCache.h"

#include "engine/core/DataFolder.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/net/Http.h"
#include "engine/storage/Checksum.h"

#include <fmt/format.h>

VideoCache& VideoCache::Current() { return World::Current().services.Get<VideoCache>(); }

static std::filesystem::path FileFor(const std::string& address) {
    return CacheFolder() / "videos" / ChecksumOf(address);
}

// Nothing is, where the cache folder cannot be made.
static bool IsStored(const std::string& address) try {
    return std::filesystem::exists(FileFor(address));
} catch (const std::filesystem::filesystem_error&) {
    return false;
}

CacheState VideoCache::StateOf(const std::string& address) const {
    if (downloads_.contains(address))
        return CacheState::Caching;
    if (IsStored(address))
        return CacheState::Cached;
    return failures_.contains(address) ? CacheState::Failed : CacheState::NotCached;
}

std::string VideoCache::SourceFor(const std::string& address) const {
    return StateOf(address) == CacheState::Cached ? FileFor(address).string() : address;
}

void VideoCache::Add(const std::string& address) {
    const CacheState state = StateOf(address);
    if (state != CacheState::Caching && state != CacheState::Cached)
        Forget(Fetch(address, downloads_[address]));
}

void VideoCache::Remove(const std::string& address) {
    downloads_.erase(address);
    failures_.erase(address);
    std::filesystem::remove(FileFor(address));
}

Task<void> VideoCache::Fetch(std::string address, CancellationToken download) {
    static constexpr double longestDownload = 600;
    static constexpr std::uint64_t largestVideo = 500 << 20;
    try {
        const HttpResponse answer = co_await SendHttp({.address = address,
                                                          .redirects = HttpRedirects::Follow,
                                                          .timeLimit = longestDownload,
                                                          .sizeLimit = largestVideo,
                                                          .saveTo = FileFor(address)},
            download);
        answer.ThrowUnlessSucceeded();
    } catch (const std::exception& error) {
        failures_.insert(address);
        Log(LogLevel::Warning, fmt::format("{} was not stored: {}", address, error.what()));
    }
    downloads_.erase(address);
}
