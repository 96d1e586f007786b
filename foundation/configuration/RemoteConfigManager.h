#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/storage/Json.h"
#include "foundation/configuration/RemoteConfig.h"

// Fetches the remote configuration when the application starts and at intervals from then on. On this
// machine it comes from the file "remote-config.json" in the data folder, or else among the assets.
class RemoteConfigManager {
public:
    static RemoteConfigManager& instance();

    ReactiveProperty<RemoteConfig> remoteConfig; // the defaults until something was fetched
    std::string assignmentId;                    // which share of installations this one fell into

    void Initialize();
    void FetchRemoteConfig();
    void StartFetchingRemoteConfigPeriodically();
    void StopFetchingRemoteConfigPeriodically() { shouldFetchRemoteConfig_ = false; }

    // Everything that decides, for people who look into a problem.
    std::string ToJson() const;

    operator const CancellationToken&() const { return lifetime_; }

private:
    Task<void> FetchAgainAndAgain();
    void RefreshRemoteConfigValues(const Json& values);

    bool shouldFetchRemoteConfig_ = true;
    Lifetime lifetime_;
};
