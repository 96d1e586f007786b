/*
 * Turns links that DeepLinkService passes on into log lines, analytics properties and the value of
 * branchMetadata. OnStart subscribes, and HandleLink does the rest in one go. A link with an error
 * is only logged, and branchMetadata keeps what it had.
 */
#include "foundation/startup/DeepLinkManager.h"

#include "foundation/Logger.h"
#include "foundation/analytics/AppEvents.h"
#include "foundation/services/DeepLinkService.h"

void DeepLinkManager::OnStart() {
    DeepLinkService::instance().opened.Subscribe(*this, [this](const DeepLink& link) { HandleLink(link); });
    Logger::Log("The deep-link service has been initialised.");
}

void DeepLinkManager::HandleLink(const DeepLink& link) {
    static constexpr std::string_view ownPrefix = "zu_";
    if (!link.error.empty())
        return Logger::LogError("Branch callback with error: " + link.error);
    Logger::Log(
        "Deeplink params: " + WriteJson(link.metadata) + ", " + WriteJson({{"address", link.address}}));

    Json properties = Json::object();
    for (const auto& [key, value] : link.metadata)
        if (key.starts_with(ownPrefix)) {
            // Analytics gets the name without its prefix: "zu_game_scene" becomes "game_scene".
            const std::string name = key.substr(ownPrefix.size());
            properties[name] = value;
            Logger::Log("Setting user props from Branch deeplink " + name + " = " + value);
        }
    AnalyticsManager::shared().SetUserProperties(properties);
    Analytics::OpenBranchDeepLink(properties);
    // The full map, prefixes and other keys included, and only after the reports.
    branchMetadata.Set(link.metadata);
}
