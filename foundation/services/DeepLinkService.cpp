/*
 * Turns an address into a DeepLink and publishes it through the opened property, while events are
 * written to a ServiceFile.
 */
#include "foundation/services/DeepLinkService.h"

#include "engine/core/World.h"
#include "engine/net/HttpAddress.h"

DeepLinkService& DeepLinkService::instance() { return World::Current().services.Get<DeepLinkService>(); }

void DeepLinkService::Open(const std::string& address) {
    const std::optional<std::map<std::string, std::string>> query = QueryOf(address);
    // Without a query that can be read, only the error is filled in; address and metadata stay
    // empty.
    opened.Set(query ? DeepLink {.address = address, .metadata = *query}
                     : DeepLink {.error = "\"" + address + "\" is no link"});
}

void DeepLinkService::SendEvent(const std::string& eventName, const EngagementMessages::Texts& customData) {
    ServiceFile("deep-links").Write({{"event", eventName}, {"data", ToObject(customData)}});
}
