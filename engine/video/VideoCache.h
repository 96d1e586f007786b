#pragma once

#include "engine/async/Lifetime.h"
#include "engine/async/Task.h"

#include <filesystem>
#include <map>
#include <set>
#include <string>

enum class CacheState { NotCached, Caching, Cached, Failed };

// Videos from the web that are fetched once and then played from the disk. Players look here by themselves.
class VideoCache {
public:
    static VideoCache& Current();

    CacheState StateOf(const std::string& address) const;
    void Add(const std::string& address); // fetches it in the background
    void Remove(const std::string& address);

    // The file if it is there, else the address itself.
    std::string SourceFor(const std::string& address) const;

    operator const CancellationToken&() const { return lifetime_; }

private:
    Task<void> Fetch(std::string address, CancellationToken download);

    std::map<std::string, Lifetime> downloads_;
    std::set<std::string> failures_;
    Lifetime lifetime_;
};
