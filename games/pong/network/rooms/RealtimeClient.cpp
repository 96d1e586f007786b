/*
 * Talks to the room service over HTTP and, once a seat is given, through a RoomConnection. Connect
 * fetches the regions, ConnectToRegion starts the regular visits of KeepInTouch, and RequestRoom
 * asks for a seat. The coroutines raise no events themselves but queue functions in news_, which
 * Service runs before it handles the room's messages, so listeners hear nothing unless Service is
 * called regularly. Which requests are taken depends on isConnected_, isJoining_ and room_.
 */
#include "games/pong/network/rooms/RealtimeClient.h"

#include "engine/async/Waits.h"
#include "engine/core/SteadySeconds.h"
#include "engine/net/Http.h"

#include <fmt/format.h>

namespace VidirIror {

namespace {

constexpr double secondsToAnswer = 10;
constexpr std::uint64_t longestAnswer = 32 << 10;
constexpr float secondsBetweenVisits = 5;
constexpr int mostFailuresInARow = 2;
constexpr int pingsForEachRegion = 3; // the first pays for the connection
constexpr std::size_t mostRegions = 16;

std::vector<LobbyStatistic> ReadLobbies(const Json& answer) {
    std::vector<LobbyStatistic> lobbies;
    for (const Json& lobby : answer) {
        lobbies.push_back({ReadMember<std::string>(lobby, "name"),
            std::max(0, ReadMember<std::int32_t>(lobby, "roomCount")),
            ReadMember<std::int32_t>(lobby, "playerCount")});
    }
    return lobbies;
}

} // namespace

RealtimeClient::RealtimeClient(std::string serviceAddress, std::string applicationId)
    : serviceAddress_(std::move(serviceAddress)), applicationId_(std::move(applicationId)) {}

Task<Json> RealtimeClient::Ask(std::string address, Json body) {
    HttpRequest request {.address = std::move(address),
        .headers = {{"X-Application-Id", applicationId_}},
        .timeLimit = secondsToAnswer,
        .sizeLimit = longestAnswer};
    if (!body.is_null()) {
        request.method = "POST";
        request.body = HttpContent(WriteJson(body));
    }
    const HttpResponse response = co_await SendHttp(std::move(request), lifetime_);
    // A failing status leaves as an exception, so each caller either catches it or wraps the call
    // in Outcome.
    response.ThrowUnlessSucceeded();
    co_return ParseJson(response.body);
}

void RealtimeClient::Service() {
    while (!news_.empty()) {
        // Moved out of the queue before the call, because it may lead to Disconnect, which clears
        // news_ and would destroy the function while it runs.
        const std::function<void()> tell = std::move(news_.front());
        news_.pop_front();
        tell();
    }
    if (!connection_)
        return;
    for (const RoomMessage& message : connection_->TakeMessages()) {
        if (connection_) // a listener may have disconnected
            Receive(message);
    }
}

// ---- The service -------------------------------------------------------------------------------------

bool RealtimeClient::Connect(const std::string& fixedRegion) {
    if (!serviceAddress_.starts_with("http://") && !serviceAddress_.starts_with("https://"))
        return false;
    Forget(FetchRegions(fixedRegion));
    return true;
}

Task<void> RealtimeClient::FetchRegions(std::string fixedRegion) try {
    const Json answer = co_await Ask(serviceAddress_ + "/regions");
    for (const auto& [name, address] : GetMember(answer, "otherRegions").items()) {
        if (addresses_.size() < mostRegions)
            addresses_[name] = ReadJson<std::string>(address);
    }
    ownRegion_ = ReadMember<std::string>(answer, "region");
    // Set after the list and outside its limit, so the own region is always present and keeps the
    // address that has just answered.
    addresses_[ownRegion_] = serviceAddress_;
    // Without a fixed region, the choice is left to the listener, who can use PingRegions and
    // ConnectToBestRegion.
    if (fixedRegion.empty())
        news_.push_back([this] { regionListReceived.Raise(); });
    else
        ConnectToRegion(fixedRegion);
} catch (const std::exception& error) {
    Lose(error.what());
}

// A region that doesn't answer is left out.
Task<std::string> RealtimeClient::PingRegions() {
    std::string nearest = ownRegion_;
    double shortest = secondsToAnswer;
    for (const auto& [name, address] : addresses_) {
        for (int ping = 0; ping < pingsForEachRegion; ++ping) {
            const double start = SteadySeconds();
            if (co_await Outcome(Ask(address + "/regions")) != TaskStatus::Succeeded)
                break;
            // The shortest ping decides. If it took 0.0423 seconds in region "eu", the result is
            // "eu;42". If no region answers, it names the own region with the full time limit.
            if (const double seconds = SteadySeconds() - start; seconds < shortest) {
                shortest = seconds;
                nearest = name;
            }
        }
    }
    co_return fmt::format("{};{:.0f}", nearest, shortest * 1000);
}

bool RealtimeClient::ConnectToBestRegion(const std::string& summary) {
    if (addresses_.empty() || !region_.empty())
        return false;
    // Without a semicolon, find returns npos and the whole text is taken as the name.
    ConnectToRegion(summary.substr(0, summary.find(';')));
    return true;
}

void RealtimeClient::ConnectToRegion(const std::string& wanted) {
    // An unknown name falls back to the own region. From here on region_ is set, which makes
    // ConnectToBestRegion refuse a second choice.
    region_ = addresses_.contains(wanted) ? wanted : ownRegion_;
    Forget(KeepInTouch());
}

// In a room, its socket tells whether the line holds.
Task<void> RealtimeClient::KeepInTouch() {
    // The delay stands in the loop's step, so continue waits as well, and the first visit starts
    // at once.
    for (int failures = 0;; co_await Delay(secondsBetweenVisits, Clock::Unscaled)) {
        if (room_)
            continue;
        try {
            const Json answer = co_await Ask(addresses_[region_] + "/lobbies");
            failures = 0;
            news_.push_back([this, lobbies = ReadLobbies(answer)] { lobbyStatisticsUpdated.Raise(lobbies); });
        } catch (const std::exception& error) {
            // Before the connection stands, one failure ends it. Afterwards a single failure is
            // forgiven, and the second in a row ends it.
            if (!isConnected_ || ++failures >= mostFailuresInARow) {
                Lose(error.what());
                co_return;
            }
        }
        if (!isConnected_) {
            // The flag changes together with the event, within Service. The lobbies were queued
            // before, so listeners have them when connectedToMaster comes.
            news_.push_back([this] {
                isConnected_ = true;
                connectedToMaster.Raise();
            });
        }
    }
}

void RealtimeClient::Lose(const std::string& cause) {
    // Disconnecting comes first, so listeners find the client already reset. It also empties the
    // queue, which is why this must not be done outside Service's turn.
    news_.push_back([this, cause] {
        Disconnect();
        disconnected.Raise(cause);
    });
}

void RealtimeClient::Disconnect() {
    lifetime_.End();
    news_.clear();
    isConnected_ = false;
    room_.reset();
    if (connection_)
        connection_->Close();
    connection_.reset();
}

// ---- The room ----------------------------------------------------------------------------------------

bool RealtimeClient::RequestRoom(const RoomRequest& request) {
    // One request at a time: isJoining_ stays set until the first view of the room arrives or
    // FailJoin's news is run.
    if (!isConnected_ || isJoining_ || room_)
        return false;
    isJoining_ = true;
    Json json = {{"lobby", request.lobby}, {"maxPlayers", request.maxPlayers},
        {"mayCreate", request.mayCreate}, {"properties", ToWire(request.properties)}};
    if (request.name.empty())
        json["filter"] = request.filter;
    else
        json["name"] = request.name;
    Forget(AskForSeat(std::move(json)));
    return true;
}

// The seat's address is a secret, and stays out of the log.
Task<void> RealtimeClient::AskForSeat(Json request) try {
    // The player may change while the request is under way, when there is no connection to send it
    // through. The copy shows whether the server has to be told afterwards.
    const RoomPlayer sentPlayer = localPlayer_;
    request["player"] = ToWire(sentPlayer);
    const Json seat = co_await Ask(addresses_[region_] + "/join", std::move(request));
    const std::string server = ReadOptionalMember<std::string>(seat, "server").value_or(addresses_[region_]);
    connection_ =
        std::make_shared<RoomConnection>(server + ReadMember<std::string>(seat, "path"), applicationId_);
    if (localPlayer_ != sentPlayer)
        connection_->SetPlayer(localPlayer_);
} catch (const HttpStatusError& error) {
    // Only the first line of the body is passed on, and at most 80 bytes of it. A body without a
    // line break gives npos, which min brings down to 80.
    FailJoin(error.status, error.body.substr(0, std::min<std::size_t>(error.body.find_first_of("\r\n"), 80)));
} catch (const std::exception& error) {
    FailJoin(0, error.what());
}

void RealtimeClient::FailJoin(int status, const std::string& message) {
    // The flag falls just before the event, so a listener can ask for another room from within
    // joinFailed.
    news_.push_back([this, status, message] {
        isJoining_ = false;
        connection_.reset();
        joinFailed.Raise(status, message);
    });
}

bool RealtimeClient::ChangeLocalPlayer(const std::function<void(RoomPlayer&)>& change) {
    if (!isConnected_)
        return false;
    const RoomPlayer before = localPlayer_;
    change(localPlayer_);
    // Without a connection the change just stays in localPlayer_, and AskForSeat sends it with the
    // next join.
    if (connection_ && localPlayer_ != before) // the server counts messages
        connection_->SetPlayer(localPlayer_);
    return true;
}

bool RealtimeClient::SetCustomProperties(const RoomProperties& properties) {
    return ChangeLocalPlayer([&](RoomPlayer& player) {
        for (const auto& [key, value] : properties)
            player.properties[key] = value;
    });
}

std::vector<RoomPlayer> RealtimeClient::RemotePlayers() const {
    std::vector<RoomPlayer> players = room_ ? room_->players : std::vector<RoomPlayer>();
    // The lambda reads room_ only if there are players, and without a room the list is empty.
    std::erase_if(players, [this](const RoomPlayer& player) { return player.number == room_->ownNumber; });
    return players;
}

void RealtimeClient::Receive(const RoomMessage& message) {
    // A line lost while joining fails only that join and leaves the service connected. Once in the
    // room, it ends the whole connection.
    const auto* lost = std::get_if<RoomLost>(&message);
    if (const auto* view = std::get_if<RoomView>(&message))
        ShowRoom(*view);
    else if (lost && isJoining_)
        FailJoin(0, lost->reason);
    else if (lost)
        Lose(lost->reason);
    else
        matchMessageReceived.Raise(message);
}

void RealtimeClient::ShowRoom(const RoomView& view) {
    // The new view is stored before the events, so listeners who ask for RemotePlayers get the
    // present state.
    const std::optional<RoomView> before = std::exchange(room_, view);
    if (!before) {
        // Players who were there already come with this view and are not announced by
        // playerEntered.
        isJoining_ = false;
        localPlayer_.number = view.ownNumber;
        joinedRoom.Raise();
        return;
    }
    // The loops read the two views and not room_, which a listener may reset by disconnecting.
    for (const RoomPlayer& player : before->players) {
        if (!view.FindPlayer(player.number))
            playerLeft.Raise(player);
    }
    for (const RoomPlayer& player : view.players) {
        const RoomPlayer* known = before->FindPlayer(player.number);
        if (!known)
            playerEntered.Raise(player);
        else if (known->nickname != player.nickname || known->properties != player.properties)
            playerPropertiesUpdated.Raise(player);
    }
    // Raised for every view after the first, even if no player differs.
    roomChanged.Raise();
}

} // namespace VidirIror
