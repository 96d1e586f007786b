#pragma once

#include "engine/net/ServerProcess.h"

#include <memory>

namespace VidirIror {

struct RoomServiceSettings {
    std::string roomApplicationId = "zumalo"; // named in every request
};

// Where players meet: a service that somebody has named, or else a server on this machine, which the first
// copy of the program that needs one starts for all.
class RoomService {
public:
    static constexpr int usualPort = 27460;

    static RoomService& Current();

    RoomServiceSettings settings;
    std::string otherAddress; // "http://kitchen:27460"
    int ownPort = 0;          // 0 takes a free one, which no other copy will find

    // Starts the own server now, for other machines too. Returns what to tell the player.
    std::string HostForOthers();

    // Before each connection: the server that was there may have gone with its starter.
    std::string EnsureAddress();

    ServerProcess* ownServer() const { return ownServer_.get(); } // if this copy has started one

private:
    bool StartOwnServer(); // false if the port is taken

    ListenOn addresses_ = ListenOn::Loopback;
    std::unique_ptr<ServerProcess> ownServer_;
};

} // namespace VidirIror
