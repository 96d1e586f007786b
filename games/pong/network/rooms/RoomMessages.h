#pragma once

#include "games/pong/simulation/kit/PlayerTick.h"

#include <algorithm>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <variant>
#include <vector>

// What the server says of a room and its match.

namespace VidirIror {

using RoomProperty = std::variant<bool, std::uint8_t, std::int32_t, float>;
using RoomProperties = std::map<std::string, RoomProperty>;

struct RoomPlayer {
    int number = 0; // given by the server, and never twice in a room
    std::string nickname = {};
    RoomProperties properties = {};
    std::string voiceChannel = {}; // empty outside of the voice chat
    bool isMuted = true;

    // None if it is missing, or of another type.
    template <class Value> std::optional<Value> Find(const std::string& key) const {
        const auto found = properties.find(key);
        const Value* value = found == properties.end() ? nullptr : std::get_if<Value>(&found->second);
        return value ? std::optional(*value) : std::nullopt;
    }

    bool operator==(const RoomPlayer&) const = default;
};

// Comes whole at every change. Who has entered, left or changed shows in comparison with the one before.
struct RoomView {
    std::string name;
    int maxPlayers = 0;
    int ownNumber = 0;
    RoomProperties properties;
    std::vector<RoomPlayer> players; // in the order in which they came

    const RoomPlayer* FindPlayer(int number) const {
        const auto found = std::ranges::find(players, number, &RoomPlayer::number);
        return found == players.end() ? nullptr : &*found;
    }
};

struct MatchStarted {
    int ownIndex = 0;
    int playerCount = 0;
    std::string config; // that of player 0
};

// Final, and the same for everybody. They come in order, from 1.
struct ConfirmedTick {
    std::uint32_t number = 0;
    std::vector<PlayerTick> players;
};

struct MatchDiverged {
    std::uint32_t tick = 0;
};

struct ClockSample {
    double askedSeconds = 0; // both of SteadySeconds()
    double answeredSeconds = 0;
    double matchTicks = 0; // the server's clock in between; negative outside of a match
};

struct RoomLost {
    std::string reason;
};

using RoomMessage = std::variant<RoomView, MatchStarted, ConfirmedTick, MatchDiverged, ClockSample, RoomLost>;

} // namespace VidirIror
