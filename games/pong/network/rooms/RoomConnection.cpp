/*
 * Translates between the frames of a room's socket and typed messages. Receive runs on the
 * socket's thread, parses a frame and lets Keep queue the result under the mutex, until the game
 * fetches the whole batch with TakeMessages; voice skips the queue and goes straight to its
 * handler. What throws while a frame is read ends the connection: the socket catches it and calls
 * onEnd, which queues a RoomLost. Outgoing calls only build a frame and leave it to the socket.
 */
#include "games/pong/network/rooms/RoomConnection.h"

#include "engine/core/SteadySeconds.h"
#include "games/pong/simulation/kit/Bytes.h"

#include <cmath>
#include <limits>
#include <utility>

namespace VidirIror {

// The first byte of a frame is Colyseus's, the second ours.
static constexpr char greeting = 10, data = 17;
namespace {
enum class Incoming : char { Room = 1, Started, Diverged, Tick, Pong = 7, Voice };
}

static constexpr std::size_t mostWaitingMessages = 20'000; // five minutes of a match

Json ToWire(const RoomProperties& properties) {
    // In the order of the alternatives of RoomProperty, since index() picks the name: an int of
    // 420 under "C0" becomes {"C0": ["int", 420]}.
    static constexpr const char* typeNames[] = {"bool", "byte", "int", "float"};
    Json json = Json::object();
    for (const auto& [key, property] : properties) {
        const Json value = std::visit([](auto plain) { return Json(plain); }, property);
        json[key] = Json::array({typeNames[property.index()], value});
    }
    return json;
}

Json ToWire(const RoomPlayer& player) {
    return {{"nickname", player.nickname}, {"properties", ToWire(player.properties)},
        {"voiceChannel", player.voiceChannel}, {"isMuted", player.isMuted}};
}

// Compares as double, which holds each bound exactly: for a byte 255 passes, 256 and -1 don't, nor
// does 2.0, which JSON keeps as a float.
template <class T> static bool IsWhole(const Json& value) {
    return value.is_number_integer() && value.get<double>() >= std::numeric_limits<T>::min()
        && value.get<double>() <= std::numeric_limits<T>::max();
}

// What doesn't fit its type counts as missing.
static RoomProperties ReadProperties(const Json& json) {
    RoomProperties properties;
    // Only a value of the wrong type is skipped; an entry that isn't an array of two, or a `json`
    // that is no object, throws.
    for (const auto& [key, property] : json.get_ref<const Json::object_t&>()) {
        const Json &type = property.at(0), &value = property.at(1);
        if (type == "bool" && value.is_boolean())
            properties[key] = value.get<bool>();
        else if (type == "byte" && IsWhole<std::uint8_t>(value))
            properties[key] = value.get<std::uint8_t>();
        else if (type == "int" && IsWhole<std::int32_t>(value))
            properties[key] = value.get<std::int32_t>();
        else if (type == "float" && value.is_number() && std::abs(value.get<double>()) < 1e38)
            properties[key] = value.get<float>();
    }
    return properties;
}

static RoomView ReadRoom(const Json& json) {
    RoomView room {json.at("name"), ReadMember<std::int32_t>(json, "maxPlayers"),
        ReadMember<std::int32_t>(json, "ownNumber"), ReadProperties(json.at("properties")), {}};
    for (const Json& player : json.at("players")) {
        room.players.push_back({ReadMember<std::int32_t>(player, "number"), player.at("nickname"),
            ReadProperties(player.at("properties")), player.at("voiceChannel"), player.at("isMuted")});
    }
    return room;
}

static MatchStarted ReadStart(ByteReader reader) {
    const int ownIndex = reader.Take<std::uint8_t>(), playerCount = reader.Take<std::uint8_t>();
    // Indices count from 0, so of 2 players index 2 is refused; a count of 0 is refused with any
    // index.
    if (ownIndex >= playerCount)
        throw std::runtime_error("The match has no place for this player");
    return {ownIndex, playerCount, std::string(reader.rest)};
}

static ConfirmedTick ReadTick(ByteReader reader) {
    ConfirmedTick tick {reader.Take<std::uint32_t>(), {}};
    while (!reader.rest.empty()) {
        constexpr int repeatedFlag = 1, absentFlag = 2;
        const int flags = reader.Take<std::uint8_t>();
        // Braces evaluate from left to right, so the reads follow the frame: input, then a length
        // of two bytes, then as many bytes of command. The flags come before them and thus need
        // their own statement.
        tick.players.push_back({reader.Take<InputBytes>(), (flags & repeatedFlag) != 0,
            (flags & absentFlag) != 0, std::string(reader.Take(reader.Take<std::uint16_t>()))});
    }
    return tick;
}

RoomConnection::RoomConnection(const std::string& address, const std::string& applicationId)
    : socket_(address, {"X-Application-Id: " + applicationId},
        {.onMessage = [this](std::string_view frame) { Receive(frame); },
            .onEnd = [this](const std::string& reason) { Keep(RoomLost {reason}); }}) {
    // May come before the connection stands: the socket holds it back until then, ahead of
    // whatever is sent later.
    socket_.Send({greeting});
}

std::vector<RoomMessage> RoomConnection::TakeMessages() {
    std::lock_guard lock(mutex_);
    return std::exchange(messages_, {});
}

// Receive calls the handler under the same mutex, so once this returns the former handler is
// neither running nor called again.
void RoomConnection::SetVoiceHandler(VoiceHandler onVoice) {
    std::lock_guard lock(mutex_);
    onVoice_ = std::move(onVoice);
}

void RoomConnection::SetPlayer(const RoomPlayer& player) {
    Send(Outgoing::Player, WriteJson(ToWire(player)));
}

void RoomConnection::StartMatch(std::string_view config) { Send(Outgoing::Start, config); }

void RoomConnection::StopMatch() { Send(Outgoing::Stop, {}); }

void RoomConnection::SendInput(std::uint32_t tick, const InputBytes& input) {
    Send(Outgoing::Input, ToBytes(tick, input));
}

void RoomConnection::SendCommand(std::string_view command) { Send(Outgoing::Command, command); }

void RoomConnection::SendChecksum(std::uint32_t tick, std::uint64_t checksum) {
    Send(Outgoing::Checksum, ToBytes(tick, checksum));
}

// The server sends this time back in its Pong, so no list of open questions is needed.
void RoomConnection::AskForClock() { Send(Outgoing::Ping, ToBytes(SteadySeconds())); }

void RoomConnection::SendVoice(std::uint32_t frame, std::string_view packet) {
    Send(Outgoing::Voice, ToBytes(frame).append(packet));
}

void RoomConnection::Send(Outgoing type, std::string_view bytes) {
    socket_.Send(ToBytes(data, type).append(bytes));
}

void RoomConnection::Receive(std::string_view frame) {
    ByteReader reader {frame};
    if (reader.Take<char>() != data)
        return;
    switch (reader.Take<Incoming>()) {
    case Incoming::Room:
        Keep(ReadRoom(ParseJson(reader.rest)));
        break;
    case Incoming::Started:
        Keep(ReadStart(reader));
        break;
    case Incoming::Diverged:
        Keep(MatchDiverged {reader.Take<std::uint32_t>()});
        break;
    case Incoming::Tick:
        Keep(ReadTick(reader));
        break;
    case Incoming::Pong:
        Keep(ClockSample {reader.Take<double>(), SteadySeconds(), reader.Take<double>()});
        break;
    case Incoming::Voice: {
        const auto speaker = reader.Take<std::int32_t>();
        const auto number = reader.Take<std::uint32_t>();
        std::lock_guard lock(mutex_);
        // The handler must not call TakeMessages or SetVoiceHandler, which would wait for the
        // mutex held here.
        if (onVoice_)
            onVoice_(speaker, number, reader.rest);
    }
    }
}

void RoomConnection::Keep(RoomMessage message) {
    std::lock_guard lock(mutex_);
    // The throw ends the connection, and that queues a RoomLost. Were it refused too, the
    // exception would leave the socket's thread and terminate the program.
    if (messages_.size() >= mostWaitingMessages && !std::holds_alternative<RoomLost>(message))
        throw std::runtime_error("Nobody fetches the messages");
    messages_.push_back(std::move(message));
}

} // namespace VidirIror
