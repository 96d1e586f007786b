#pragma once

#include "games/pong/network/PhotonClientIdProvider.h"
#include "games/pong/network/PhotonConnectionInvitationCode.h"

#include <vector>

namespace VidirIror {

namespace PhotonCustomPropertyKey {
constexpr const char* eloRating = "C0"; // a player's float, and a room's whole number
constexpr const char* ready = "READY";
} // namespace PhotonCustomPropertyKey

// Whom to meet, and where.
struct PhotonConnectionConfig {
    enum class Mode { Invalid, Local, EloRatingBasedQuickMatch, PlayWithFriendsInvite, PlayWithFriendsJoin };

    struct PhotonEloRatingBasedMatchmakingConfig {
        int roomCountLimit = 0;         // for lobbies of up to so many rooms; 0 for any
        std::vector<float> differences; // by which the chance to win may stray from one half; 0 takes anybody
        float delayBetweenExpansions = 1;
    };

    Mode mode = Mode::Invalid;
    std::string cloudRegion = {}; // empty: the nearest
    std::string gameName = {};
    int gameVersion = 0;
    std::string roomName = {};
    std::optional<PhotonConnectionInvitationCode> invitationCodeForInvite = {};
    std::optional<PhotonConnectionInvitationCode> invitationCodeForJoin = {};
    int expectedNumberOfPlayers = 2;
    PhotonClientIdProvider::Type clientIdProvider = PhotonClientIdProvider::Type::NewGuid;
    std::vector<PhotonEloRatingBasedMatchmakingConfig> eloRatingBasedMatchmakingConfigs = {};

    bool isPlayWithFriends() const {
        return mode == Mode::PlayWithFriendsInvite || mode == Mode::PlayWithFriendsJoin;
    }
    bool isPlayOnline() const { return isPlayWithFriends() || mode == Mode::EloRatingBasedQuickMatch; }

    const PhotonConnectionInvitationCode* invitationCode() const; // that of the mode, if there is one
    std::string resolvedCloudRegion() const;
    std::string resolvedRoomName() const;

    // Strangers of different versions never meet. Friends do, so that they can be told to update.
    std::string lobbyName() const;
    std::string lobbyNamePrefix() const { return gameName + "_"; }
    std::string photonAppVersion() const { return lobbyName(); }
};

} // namespace VidirIror
