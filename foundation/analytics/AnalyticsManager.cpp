#include "foundation/analytics/AnalyticsManager.h"

#include "engine/core/World.h"
#include "engine/device/Device.h"
#include "engine/storage/ShortNumbers.h"
#include "foundation/Logger.h"
#include "foundation/configuration/BuildInfo.h"
#include "foundation/configuration/GlobalConfig.h"
#include "foundation/services/DeepLinkService.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "foundation/startup/AppStateManager.h"

AnalyticsManager& AnalyticsManager::shared() { return World::Current().services.Get<AnalyticsManager>(); }

AnalyticsManager::AnalyticsManager() {
    product_.SetProject(GlobalConfig::instance().mixpanelToken);
    Logger::Log("The client for product analytics has been initialised.");
    if (const std::optional<BuildInfo> build = BuildInfo::Load()) {
        product_.RegisterSuperProperty("build_time", build->buildTime);
        product_.RegisterSuperProperty("android_version_number", build->androidVersionCode);
    }
    SetUserPropertiesForProcessorType();
}

void AnalyticsManager::TrackEvent(const std::string& eventName, const Json& values) {
    const Json properties = WithShortNumbers(values);
    if (const Ref<AppStateManager>& app = AppStateManager::Instance()) {
        product_.RegisterSuperProperty("app_session_duration", app->appSessionTimer().milliseconds());
        product_.RegisterSuperProperty("app_start_duration", app->appStartTimer().milliseconds());
    }
    product_.Track(eventName, properties);
    messages_.LogCustomEvent(eventName, TextsOf(properties));
}

void AnalyticsManager::TrackBranchEvent(const std::string& eventName, const Json& properties) {
    DeepLinkService::instance().SendEvent(eventName, TextsOf(properties));
}

void AnalyticsManager::TrackBranchEventOnce(
    const std::string& eventName, const PlayerPrefsStore::Flag& wasSent) {
    if (wasSent.value())
        return;
    TrackBranchEvent(eventName);
    wasSent.Set(true);
}

// ---- Who plays -------------------------------------------------------------------------------------

void AnalyticsManager::CreateAccount(const std::string& userId) {
    TrackEvent("create_account", {{"user_id", userId}});
    if (userId.empty())
        return Logger::LogError("Creating user with null user Id.");
    product_.Alias(userId);
    UpdateUserIdentity(userId);
}

void AnalyticsManager::LogIn(const std::string& userId) {
    TrackEvent("log_in", {{"user_id", userId}});
    UpdateUserIdentity(userId);
}

void AnalyticsManager::UserChange(const std::string& userId) {
    TrackEvent("user_change", {{"user_id", userId}});
    UpdateUserIdentity(userId);
}

void AnalyticsManager::UpdateUserIdentity(const std::string& userId) {
    product_.Identify(userId);
    messages_.ChangeUser(userId);
    const Json identity {{"user_id", userId}, {"save_video", PlayerPrefsStore::saveVideo.value()},
        {"selected-locale", PlayerPrefsStore::selectedLocale()}, {"$braze_external_id", userId},
        {"external_id", userId}};
    SetUserProperties(identity);
    for (const auto& [key, value] : identity.items())
        product_.RegisterSuperProperty(key, value);
}

void AnalyticsManager::Logout() {
    TrackEvent("log_out");
    product_.Reset();
}

// ---- What is known of the user ---------------------------------------------------------------------

void AnalyticsManager::SetUserProperties(const Json& values) {
    const Json properties = WithShortNumbers(values);
    product_.SetUserProperties(properties);
    Mirror(properties);
}

void AnalyticsManager::SetUserPropertiesOnce(const Json& values) {
    const Json properties = WithShortNumbers(values);
    product_.SetUserPropertiesOnce(properties);
    Mirror(properties);
}

void AnalyticsManager::Mirror(const Json& userProperties) {
    for (const auto& [key, text] : TextsOf(userProperties))
        messages_.SetCustomUserAttribute(key, text);
}

void AnalyticsManager::SetUserPropertiesForProcessorType() {
    SetUserProperties(
        {{"processor_type", ThisDevice().machine.processor}, {"is_64bit_process", sizeof(void*) == 8}});
}

void AnalyticsManager::SetUserPropertiesForChinaAPKBuild() { SetUserProperties({{"china_apk", true}}); }

void AnalyticsManager::SetUserPropertiesForAppInChinaAPKBuild() {
    SetUserProperties({{"app_in_china_apk", true}});
}

void AnalyticsManager::SetUserPropertyForJambooPartyAccess(bool canAccess) {
    SetUserProperties({{"can_access_jamboo_party", canAccess}});
}

void AnalyticsManager::SetEmail(const std::string& email) {
    SetUserProperties({{"$email", email}});
    messages_.SetUserEmail(email);
}
