#pragma once

#include "engine/async/ReactiveProperty.h"
#include "foundation/services/EngagementMessages.h"

#include <map>

// What a link that opens the application says: "zumalo://open?zu_game_scene=Reaction&channel=mail".
struct DeepLink {
    std::string address = {};                         // empty if it was opened without one
    std::map<std::string, std::string> metadata = {}; // what stands behind the question mark
    std::string error = {};                           // then there is nothing else
};

// The service that knows which link has brought a player. On this machine the link comes from the command
// line.
class DeepLinkService {
public:
    static DeepLinkService& instance();

    ReactiveProperty<DeepLink> opened; // by the last link, or by none

    void Open(const std::string& address);

    void SendEvent(const std::string& eventName, const EngagementMessages::Texts& customData);
};
