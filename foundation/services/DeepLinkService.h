#pragma once

#include "foundation/services/EngagementMessages.h"

#include <functional>
#include <map>

// What a link that opens the application says: "zumalo://open?zu_game_scene=Reaction&channel=mail".
struct DeepLink {
    std::string address;                         // empty if it was opened without one
    std::map<std::string, std::string> metadata; // what stands behind the question mark
    std::string error;                           // then there is nothing else
};

// The service that knows which link has brought a player. On this machine the link comes from the command
// line.
class DeepLinkService {
public:
    static DeepLinkService& instance();

    // Called for every opening, the first time at once.
    void StartSession(std::function<void(const DeepLink&)> callback);

    void Open(const std::string& address);

    void SendEvent(const std::string& eventName, const EngagementMessages::Texts& customData);

private:
    DeepLink link_;
    std::function<void(const DeepLink&)> callback_;
};
