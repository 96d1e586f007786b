#pragma once

#include "foundation/session/VidirIrorGameMode.h"

namespace VidirIror {

// How this match was arranged.
struct VidirIrorSetupConfig {
    using Mode = ::VidirIrorGameMode; // as sessions keep it; the simulation has a coarser one

    Mode mode = Mode::Invalid;
    bool isOpponentReplacedByComputer = false;

    bool isPlayLocally() const { return mode == Mode::Practice || mode == Mode::PlayerVsComputer; }
    bool isPlayWithFriends() const {
        return mode == Mode::PlayWithFriendsInvite || mode == Mode::PlayWithFriendsJoin;
    }
    bool isPlayOnline() const { return mode == Mode::OnlineQuickMatch || isPlayWithFriends(); }
    bool supportsAudioChat() const { return isPlayWithFriends(); }
};

} // namespace VidirIror
