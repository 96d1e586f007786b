/*
 * Fetches switches from the remote config service and turns them into `remoteConfig`. A fetch
 * returns nothing itself: the service raises `fetchCompleted` with the origin of its values, and
 * ApplyRemoteSettings takes it from there. Initialize makes the first fetch, and a loop in the
 * background makes the later ones.
 */
#include "foundation/configuration/RemoteConfigManager.h"

#include "engine/async/Waits.h"
#include "engine/core/World.h"
#include "engine/storage/JsonRecord.h"
#include "engine/storage/ShortNumbers.h"
#include "foundation/Logger.h"
#include "foundation/analytics/AnalyticsManager.h"
#include "foundation/common/CurrentUserId.h"
#include "foundation/configuration/Utils.h"
#include "foundation/settings/PlayerPrefsStore.h"

static void LogLine(const std::string& text) { Logger::Log("[RemoteConfigManager] " + text); }

// A float such as 0.3 would show a long tail of digits once widened to double, so numbers are
// shortened. The member ToJson() hides the free function of that name inside the class, which is
// why members go through this helper.
template <class Record> static Json Written(const Record& record) { return WithShortNumbers(ToJson(record)); }

static RemoteConfigManager::UserAttributes PresentUserAttributes() { return {PlayerPrefsStore::userSeed()}; }

Json RemoteConfigManager::UserAttributes::ToUserProperties() const { return {{"user_seed", userSeed}}; }

RemoteConfigManager& RemoteConfigManager::instance() {
    return World::Current().services.Get<RemoteConfigManager>();
}

std::string RemoteConfigManager::environmentId() {
    return Utils::isProduction() ? "6a1f0c52-93d7-4b1e-8e35-c07d2f9b64a8"
                                 : "d2b84e17-5c60-4f3a-a9f1-7e38b1c5d096";
}

float RemoteConfigManager::fetchRemoteConfigIntervalInSeconds() { return Utils::isProduction() ? 3600 : 120; }

void RemoteConfigManager::Initialize() {
    RemoteConfigService& service = RemoteConfigService::instance();
    // Subscribed before the first fetch, so that even an answer raised at once is heard. `*this`
    // converts to the manager's cancellation token, which makes the manager the owner of the
    // subscription.
    service.fetchCompleted.Subscribe(
        *this, [this](RemoteConfigService::Origin origin) { ApplyRemoteSettings(origin); });
    // Environment and user must be set before FetchRemoteConfig below, for the first request to
    // carry them.
    service.SetEnvironmentId(environmentId());
    if (!CurrentUserId().empty())
        service.SetCustomUserId(CurrentUserId());
    FetchRemoteConfig();
    StartFetchingRemoteConfigPeriodically();
}

void RemoteConfigManager::FetchRemoteConfig() {
    const Json userAttributes = Written(PresentUserAttributes());
    const Json appAttributes = Written(AppAttributes());
    LogLine("Fetching remote config. environment = " + Utils::environmentLongName() + ". userAttributes = "
        + WriteJson(userAttributes) + ". appAttributes = " + WriteJson(appAttributes) + ".");
    RemoteConfigService::instance().FetchConfigs(userAttributes, appAttributes);
}

void RemoteConfigManager::StartFetchingRemoteConfigPeriodically() {
    shouldFetchRemoteConfig = true;
    Forget(FetchAgainAndAgain());
}

Task<void> RemoteConfigManager::FetchAgainAndAgain() {
    while (shouldFetchRemoteConfig) {
        // The wait comes first because Initialize has just fetched. The interval is asked for anew
        // in each round.
        co_await Delay(fetchRemoteConfigIntervalInSeconds());
        // Fetching may have been stopped during the wait; without this second look one more
        // request would go out.
        if (shouldFetchRemoteConfig)
            FetchRemoteConfig();
    }
}

void RemoteConfigManager::ApplyRemoteSettings(RemoteConfigService::Origin origin) {
    switch (origin) {
    case RemoteConfigService::Origin::Default:
        // Neither this case nor the cached one touches `remoteConfig`, which keeps what it held
        // before.
        return LogLine("No remote config available. Using default values.");
    case RemoteConfigService::Origin::Cached:
        return LogLine("No remote config available. Using cached values.");
    case RemoteConfigService::Origin::Remote:
        LogLine("Successfully loaded remote configs.");
        RefreshRemoteConfigValues();
        LogLine("New remote config: " + WriteJson(Written(remoteConfig.value()))
            + ". Assignment Id = " + assignmentId + ".");
    }
}

static std::vector<std::string> ReadTexts(const std::string& key) {
    try {
        // A key that is not set falls back to an empty list. One that cannot be read is logged and
        // gives an empty list too, so it does not keep the other values from being applied.
        return FromJson<std::vector<std::string>>(RemoteConfigService::instance().GetJson(key, "[]"));
    } catch (const JsonError& error) {
        Logger::LogError("[RemoteConfigManager] " + key + ": " + error.what());
        return {};
    }
}

void RemoteConfigManager::RefreshRemoteConfigValues() {
    const RemoteConfigService& service = RemoteConfigService::instance();
    const RemoteConfig defaults;
    // The record is replaced as a whole: a switch missing from the new answer goes back to its
    // default and does not keep its former value.
    remoteConfig.Set({.bugfenderWhitelistUserIds = ReadTexts("bugfenderWhitelistUserIds"),
        .bugfenderWhitelistDeviceModels = ReadTexts("bugfenderWhitelistDeviceModels"),
        .bugfenderSampleRate = service.GetFloat("bugfenderSampleRate", defaults.bugfenderSampleRate),
        .enableSetupRecording = service.GetBool("enableSetupRecording", defaults.enableSetupRecording),
        .canAccessJambooParty = service.GetBool("canAccessJambooParty", defaults.canAccessJambooParty)});
    assignmentId = service.assignmentId();
    // Analytics gets the seed that was sent with the fetch, here under the name `user_seed`.
    AnalyticsManager::shared().SetUserProperties(PresentUserAttributes().ToUserProperties());
}

std::string RemoteConfigManager::ToJson() const {
    return WriteJson({{"RemoteConfig", Written(remoteConfig.value())},
        {"UserAttributes", Written(PresentUserAttributes())}, {"AppAttributes", Written(AppAttributes())}});
}
