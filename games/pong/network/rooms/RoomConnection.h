#pragma once

#include "engine/storage/Json.h"
#include "games/pong/network/rooms/MatchLine.h"
#include "games/pong/network/rooms/RoomMessages.h"
#include "games/pong/network/rooms/WebSocket.h"

#include <mutex>

namespace VidirIror {

Json ToWire(const RoomProperties& properties);
Json ToWire(const RoomPlayer& player);

// A seat in a room. Messages wait until they are fetched, but for voice, which can't wait for the next frame.
// server/rooms/game-room.js is the other end.
class RoomConnection final : public MatchLine {
public:
    // On the socket's thread.
    using VoiceHandler = std::function<void(int speaker, std::uint32_t frame, std::string_view packet)>;

    // The address is a seat's server and path.
    RoomConnection(const std::string& address, const std::string& applicationId);

    void Close() { socket_.Close(); } // leaves the room; what is sent afterwards goes nowhere

    std::vector<RoomMessage> TakeMessages(); // RoomLost is the last of all
    void SetVoiceHandler(VoiceHandler onVoice);

    // From any thread.
    void SetPlayer(const RoomPlayer& player);
    void StartMatch(std::string_view config);
    void StopMatch();
    void SendInput(std::uint32_t tick, const InputBytes& input) override;
    void SendCommand(std::string_view command) override;
    void SendChecksum(std::uint32_t tick, std::uint64_t checksum) override;
    void AskForClock() override;
    void SendVoice(std::uint32_t frame, std::string_view packet);

private:
    enum class Outgoing : char { Player = 1, Start, Stop, Input, Command, Checksum, Ping, Voice };

    void Send(Outgoing type, std::string_view bytes);
    void Receive(std::string_view frame);
    void Keep(RoomMessage message);

    std::mutex mutex_;
    VoiceHandler onVoice_;
    std::vector<RoomMessage> messages_;
    WebSocket socket_; // last, since its thread uses the others
};

} // namespace VidirIror
