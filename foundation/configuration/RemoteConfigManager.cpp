#include "foundation/configuration/RemoteConfigManager.h"

#include "engine/async/Waits.h"
#include "engine/core/Assets.h"
#include "engine/core/DataFolder.h"
#include "engine/core/World.h"
#include "engine/storage/Files.h"
#include "engine/storage/JsonRecord.h"
#include "foundation/Logger.h"
#include "foundation/analytics/AnalyticsManager.h"
#include "foundation/configuration/Utils.h"
#include "foundation/settings/PlayerPrefsStore.h"

RemoteConfigManager& RemoteConfigManager::instance() {
    return World::Current().services.Get<RemoteConfigManager>();
}

// Sent along, so that a change can be tried with a share of all installations.
static Json UserAttributes() { return {{"userSeed", PlayerPrefsStore::userSeed()}}; }
static Json AppAttributes() { return Json::object(); }

void RemoteConfigManager::Initialize() {
    FetchRemoteConfig();
    StartFetchingRemoteConfigPeriodically();
}

void RemoteConfigManager::FetchRemoteConfig() {
    Logger::Log("[RemoteConfigManager] Fetching remote config. environment = " + Utils::environmentLongName()
        + ". userAttributes = " + WriteJson(UserAttributes())
        + ". appAttributes = " + WriteJson(AppAttributes()) + ".");

    const std::filesystem::path own = DataFolder() / "remote-config.json";
    try {
        RefreshRemoteConfigValues(ParseJson(ReadFile(exists(own) ? own : AssetFile("remote-config.json"))));
    } catch (const std::exception& error) {
        Logger::LogError("[RemoteConfigManager] " + std::string(error.what()));
    }
}

void RemoteConfigManager::StartFetchingRemoteConfigPeriodically() {
    shouldFetchRemoteConfig_ = true;
    Forget(FetchAgainAndAgain());
}

Task<void> RemoteConfigManager::FetchAgainAndAgain() {
    while (shouldFetchRemoteConfig_) {
        co_await Delay(Utils::isProduction() ? 3600 : 120);
        if (shouldFetchRemoteConfig_)
            FetchRemoteConfig();
    }
}

void RemoteConfigManager::RefreshRemoteConfigValues(const Json& values) {
    const RemoteConfig fetched = FromJson<RemoteConfig>(values);
    if (fetched.bugfenderSampleRate < 0 || fetched.bugfenderSampleRate > 1)
        throw std::out_of_range("bugfenderSampleRate is no share from 0 to 1");
    assignmentId = ReadOptionalMember<std::string>(values, "assignmentId").value_or("");
    Logger::Log("[RemoteConfigManager] Successfully loaded remote configs.");
    remoteConfig.Set(fetched);
    AnalyticsManager::shared().SetUserProperties({{"user_seed", PlayerPrefsStore::userSeed()}});
    Logger::Log("[RemoteConfigManager] New remote config: " + WriteJson(::ToJson(fetched))
        + ". Assignment Id = " + assignmentId + ".");
}

std::string RemoteConfigManager::ToJson() const {
    return WriteJson({{"RemoteConfig", ::ToJson(remoteConfig.value())}, {"UserAttributes", UserAttributes()},
        {"AppAttributes", AppAttributes()}});
}
