/*
 * Gives clients the address of a room server and starts one on this machine if no other is named.
 * A taken port counts as a server that is already there, so EnsureAddress ignores a failed start.
 * The port that the first start got is kept in ownPort for later ones, as is the choice of
 * HostForOthers to listen on all addresses.
 */
#include "games/pong/network/rooms/RoomService.h"

#include "engine/core/Assets.h"
#include "engine/core/RealTimeLimits.h"
#include "engine/core/World.h"

#include <arpa/inet.h>
#include <fmt/format.h>
#include <ifaddrs.h>
#include <net/if.h>

#include <system_error>

namespace VidirIror {

static std::vector<std::string> AddressesInTheHouse() {
    std::vector<std::string> addresses;
    ifaddrs* interfaces = nullptr;
    getifaddrs(&interfaces);
    for (const ifaddrs* interface = interfaces; interface; interface = interface->ifa_next) {
        const sockaddr* address = interface->ifa_addr;
        // An interface may have no address at all. IPv6 is left out, as it would need brackets in
        // a URL.
        if (address && address->sa_family == AF_INET && !(interface->ifa_flags & IFF_LOOPBACK))
            addresses.push_back(inet_ntoa(reinterpret_cast<const sockaddr_in*>(address)->sin_addr));
    }
    freeifaddrs(interfaces);
    return addresses;
}

RoomService& RoomService::Current() { return World::Current().services.Get<RoomService>(); }

std::string RoomService::HostForOthers() {
    addresses_ = ListenOn::AllAddresses;
    if (!StartOwnServer())
        return fmt::format("Rooms cannot be hosted: port {} is taken.\n", ownPort);
    std::string text;
    for (const std::string& address : AddressesInTheHouse())
        text += fmt::format("  ./run --rooms http://{}:{}\n", address, ownPort);
    return text.empty() ? "Rooms are hosted, but this machine is on no network.\n"
                        : "The other players type:\n" + text;
}

std::string RoomService::EnsureAddress() {
    if (!otherAddress.empty())
        return otherAddress.substr(0, otherAddress.find_last_not_of('/') + 1);
    StartOwnServer();
    return fmt::format("http://127.0.0.1:{}", ownPort);
}

bool RoomService::StartOwnServer() try {
    // The old process is let go only after the new one stands: while it still holds the port, this
    // throws and ownServer_ stays as it was.
    ownServer_ = std::make_unique<ServerProcess>(ServerOptions {
        .command = {"END_WITH_INPUT=1", HasRealTimeLimits() ? "NO_TIME_LIMITS=" : "NO_TIME_LIMITS=1",
            "APP_ID=" + settings.roomApplicationId, ProjectFile("server/rooms/run")},
        .addresses = addresses_,
        .port = ownPort});
    ownPort = ownServer_->port();
    return true;
} catch (const std::system_error& error) {
    if (error.code() != std::errc::address_in_use)
        LogError(std::current_exception());
    return false;
}

} // namespace VidirIror
