#pragma once

#include "engine/async/Event.h"
#include "games/pong/network/rooms/RoomConnection.h"

#include <deque>

namespace VidirIror {

struct LobbyStatistic {
    std::string name;
    int roomCount = 0;
    int playerCount = 0;
};

struct RoomRequest {
    std::string lobby;
    int maxPlayers = 2;
    std::string name = {};   // of a hidden room; without one,
    std::string filter = {}; // any listed room that passes this
    bool mayCreate = false;
    RoomProperties properties = {}; // of a room that is made
};

// One visit to the room service. Outside of a room there is no socket: "connected" means that the service
// keeps answering. All events are raised within Service. Once disconnected, it stays so.
class RealtimeClient {
public:
    RealtimeClient(std::string serviceAddress, std::string applicationId);
    ~RealtimeClient() { Disconnect(); }

    // Without a fixed region it raises `regionListReceived`, and waits to be told one. A region that the
    // service doesn't have leads to the service's own.
    bool Connect(const std::string& fixedRegion);
    Task<std::string> PingRegions(); // gives a summary, such as "eu;12"
    bool ConnectToBestRegion(const std::string& summary);
    void Disconnect(); // without an event
    void SimulateConnectionLoss(const std::string& cause) { Lose(cause); }

    void Service(); // once a frame

    bool RequestRoom(const RoomRequest& request); // false unless connected, and free to join one

    // The own player holds at once, and goes with it into a room. False unless connected.
    bool ChangeLocalPlayer(const std::function<void(RoomPlayer&)>& change);
    bool SetCustomProperties(const RoomProperties& properties);

    bool isConnected() const { return isConnected_; }
    const std::string& region() const { return region_; }
    const RoomPlayer& localPlayer() const { return localPlayer_; }
    const std::optional<RoomView>& room() const { return room_; } // as the server has last told it
    std::vector<RoomPlayer> RemotePlayers() const;
    const std::shared_ptr<RoomConnection>& connection() const { return connection_; } // to the room

    Event<> regionListReceived;
    Event<> connectedToMaster;
    Event<std::string> disconnected; // with the cause
    Event<std::vector<LobbyStatistic>> lobbyStatisticsUpdated;
    Event<> joinedRoom;
    Event<int, std::string> joinFailed; // with the status of the answer, if there was one
    Event<RoomPlayer> playerEntered, playerLeft, playerPropertiesUpdated;
    Event<> roomChanged; // after those three
    Event<RoomMessage> matchMessageReceived;

    operator const CancellationToken&() const { return lifetime_; }

private:
    Task<void> FetchRegions(std::string fixedRegion);
    void ConnectToRegion(const std::string& wanted);
    Task<void> KeepInTouch();
    Task<void> AskForSeat(Json request);
    Task<Json> Ask(std::string address, Json body = {});

    void Receive(const RoomMessage& message);
    void ShowRoom(const RoomView& view);
    void FailJoin(int status, const std::string& message);
    void Lose(const std::string& cause);

    const std::string serviceAddress_;
    const std::string applicationId_;
    std::string ownRegion_;                        // of the service's address
    std::map<std::string, std::string> addresses_; // by region
    std::string region_;
    bool isConnected_ = false;
    bool isJoining_ = false;

    RoomPlayer localPlayer_;
    std::optional<RoomView> room_;
    std::shared_ptr<RoomConnection> connection_;
    std::deque<std::function<void()>> news_; // for the next Service
    Lifetime lifetime_;
};

} // namespace VidirIror
