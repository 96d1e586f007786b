#include "foundation/services/DeepLinkService.h"

#include "engine/core/World.h"
#include "engine/net/HttpAddress.h"

DeepLinkService& DeepLinkService::instance() { return World::Current().services.Get<DeepLinkService>(); }

void DeepLinkService::StartSession(std::function<void(const DeepLink&)> callback) {
    callback_ = std::move(callback);
    callback_(link_);
}

void DeepLinkService::Open(const std::string& address) {
    link_ = {.address = address};
    if (std::optional<std::map<std::string, std::string>> query = QueryOf(address))
        link_.metadata = std::move(*query);
    else
        link_.error = "\"" + address + "\" is no link";
    if (callback_)
        callback_(link_);
}

void DeepLinkService::SendEvent(const std::string& eventName, const EngagementMessages::Texts& customData) {
    Json data = Json::object();
    for (const auto& [key, text] : customData)
        data[key] = text;
    ServiceFile("deep-links").Write({{"event", eventName}, {"data", data}});
}
