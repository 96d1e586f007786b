/*
 * Works out region, room and lobby from the mode. With friends, the mode's invitation code, if
 * set, overrides the plain region and room fields.
 */
#include "games/pong/network/PhotonConnectionConfig.h"

#include "foundation/configuration/Utils.h"

#include <fmt/format.h>

namespace VidirIror {

const PhotonConnectionInvitationCode* PhotonConnectionConfig::invitationCode() const {
    // Modes other than the invite all pick the code for joining here; the next line drops it
    // unless friends play.
    const auto& code = mode == Mode::PlayWithFriendsInvite ? invitationCodeForInvite : invitationCodeForJoin;
    // Points into this config, so it must not outlive the config or a change of that code.
    return isPlayWithFriends() && code ? &*code : nullptr;
}

std::string PhotonConnectionConfig::resolvedCloudRegion() const {
    return invitationCode() ? invitationCode()->cloudRegion : cloudRegion;
}

std::string PhotonConnectionConfig::resolvedRoomName() const {
    return invitationCode() ? invitationCode()->roomName : roomName;
}

std::string PhotonConnectionConfig::lobbyName() const {
    if (mode == Mode::EloRatingBasedQuickMatch)
        return fmt::format("{}_ELO_V{}_{}", gameName, gameVersion, Utils::environmentShortName());
    return isPlayWithFriends() ? gameName + "_Friends_" + Utils::environmentShortName() : "";
}

} // namespace VidirIror
