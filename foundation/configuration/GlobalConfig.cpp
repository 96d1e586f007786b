/*
 * Loads named configurations from the JSON assets and keeps them, so later calls get the same
 * object with whatever was changed in it.
 */
#include "foundation/configuration/GlobalConfig.h"

#include "engine/core/Assets.h"
#include "engine/core/ProcessValue.h"
#include "engine/storage/Files.h"
#include "engine/storage/JsonRecord.h"
#include "foundation/Logger.h"

#include <map>
#include <mutex>

static std::mutex cacheMutex; // workers ask for addresses, too
static ProcessValue<std::map<std::string, GlobalConfig>> cache;

GlobalConfig& GlobalConfig::LoadConfig(const std::string& name) {
    // Held while the file is read, so two threads cannot both load a name. It does not cover later
    // use of the returned reference.
    const std::lock_guard lock(cacheMutex);
    if (const auto found = cache->find(name); found != cache->end())
        return found->second;
    Logger::Log("Loaded config " + name);
    const std::filesystem::path file = AssetFile(name + ".json");
    if (!std::filesystem::exists(file))
        throw std::runtime_error("Unable to load config " + name + ".");
    // The right side runs first, so a failed read leaves no entry behind. References into a
    // std::map stay valid when others are added.
    return (*cache)[name] = FromJson<GlobalConfig>(ParseJson(ReadFile(file)));
}
