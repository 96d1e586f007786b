/*
 * Starts the logger, the backend client and the user reports first, and measurements and the
 * remote configuration in a second step. Both subscriptions made here last as long as the manager.
 */
#include "home/flows/FirstStartFlow.h"

#include "backend/ParseCurrentUser.h"
#include "backend/ParseGraphQLManager.h"
#include "foundation/Logger.h"
#include "foundation/analytics/AnalyticsManager.h"
#include "foundation/configuration/RemoteConfigManager.h"
#include "foundation/performance/DeviceSpeedChecker.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "foundation/startup/CrashDetector.h"
#include "pose/detector/PoseDetectionConfig.h"

void FirstStartFlow::StartServices() {
    Logger::Initialize();
    ParseGraphQLManager::Initialize();
    // The client must have been initialized before its user can be observed. The pointer may be
    // null, which is passed on as nobody.
    Values(ParseGraphQLManager::instance().currentUser())
        .Changes()
        .Subscribe(*this, [this](const std::shared_ptr<ParseCurrentUser>& user) {
            userReports_.ReportCurrentUser(user.get());
        });
    userReports_.StartCrashReports();
}

void FirstStartFlow::StartMeasurements() {
    // Not waited for, so the steps below don't depend on how long the check takes or whether it
    // succeeds.
    Forget(DeviceSpeedChecker(PoseDetectionConfig::Shared()).RunPoseDetectionConfigAdjustment());
    CrashDetector::instance().SetLaunchParameters();
    RemoteConfigManager::instance().Initialize();
    // Anybody who was once let into the party stays there.
    RemoteConfigManager::instance().remoteConfig.Subscribe(*this, [](const RemoteConfig& config) {
        // A configuration without access returns here and leaves the stored value alone; nothing
        // in this handler sets it back to false.
        if (!config.canAccessJambooParty)
            return;
        AnalyticsManager::shared().SetUserPropertyForJambooPartyAccess(true);
        PlayerPrefsStore::canAccessJambooParty.Set(true);
    });
}
