#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/storage/Json.h"
#include "foundation/configuration/RemoteConfig.h"
#include "foundation/services/RemoteConfigService.h"

// Fetches the remote configuration when the application starts and at intervals from then on.
class RemoteConfigManager {
public:
    // Sent along, so that a change can be tried with a share of all installations.
    struct UserAttributes {
        float userSeed = 0;

        Json ToUserProperties() const;
    };
    struct AppAttributes {};

    static RemoteConfigManager& instance();

    ReactiveProperty<RemoteConfig> remoteConfig; // the defaults until something was fetched
    std::string assignmentId;                    // which share of installations this one fell into
    bool shouldFetchRemoteConfig = true;

    static std::string environmentId();
    static float fetchRemoteConfigIntervalInSeconds();

    void Initialize();
    void FetchRemoteConfig();
    void StartFetchingRemoteConfigPeriodically();
    void StopFetchingRemoteConfigPeriodically() { shouldFetchRemoteConfig = false; }

    // Everything that decides, for people who look into a problem.
    std::string ToJson() const;

    operator const CancellationToken&() const { return lifetime_; }

private:
    Task<void> FetchAgainAndAgain();
    void ApplyRemoteSettings(RemoteConfigService::Origin origin);
    void RefreshRemoteConfigValues();

    Lifetime lifetime_;
};
