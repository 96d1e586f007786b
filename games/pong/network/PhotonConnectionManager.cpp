/*
 * Moves one state machine from Pending through Connecting, Connected, JoiningOrCreatingRoom,
 * WaitingForPlayers and WaitingForAnnounceReady to Started, or to Shutdown. Client callbacks and
 * coroutines share state_ and client_: a callback changes the state, and a coroutine waiting for
 * that change goes on. SetState validates a new state against the client at once, so whatever a
 * state needs must be in place before it is entered. EnsureWaitForPlayers comes first, then
 * AnnounceReady. After a shutdown, ShutdownAndReset has to bring the state back to Pending before
 * Connect can begin again.
 */
#include "games/pong/network/PhotonConnectionManager.h"

#include "engine/core/ProcessValue.h"
#include "engine/core/Random.h"
#include "engine/input/Keys.h"
#include "foundation/configuration/Utils.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "games/pong/network/PhotonEloRatingBasedMatchmakingManager.h"
#include "games/pong/network/PhotonPlayWithFriendsMatchmakingManager.h"
#include "games/pong/network/rooms/RoomService.h"

namespace VidirIror {

using Mode = PhotonConnectionConfig::Mode;

static constexpr int mostTrials = 10;
// Bounds a trial whose state keeps being thrown back. Even from Started four steps can do: reset,
// connect, join, wait for players.
static constexpr int mostStepsOfATrial = 20;
static const std::string logPrefix = "PhotonConnectionManager: ";

// Shared by the whole file, not kept per manager: once it is set, ChooseRegion skips the ping and
// relies on the stored summary.
static ProcessValue<bool> isPingMinimumOfRegionsFinished;

static bool IsReady(const RoomPlayer& player) {
    // Find gives an optional, so a player without the property counts as not ready.
    return player.Find<bool>(PhotonCustomPropertyKey::ready) == true;
}

void PhotonConnectionManager::OnCreated() {
    state_.Subscribe(*this, [this](State state) {
        statistics.UpdateState(state, shutdownReason_);
        // Ending the lifetime cancels a matchmaking that still runs, which JoinOrCreateRoom then
        // sees as Cancelled.
        if (state != State::JoiningOrCreatingRoom)
            matchmaking_.End();
    });
    Values(connectionConfig)
        .Where(&PhotonConnectionConfig::isPlayOnline)
        .Map([](const PhotonConnectionConfig& config) { return config.lobbyName(); })
        .Changes()
        .Subscribe(*this, [this](const std::string&) { UpdateLobbyStatistic(); });
}

void PhotonConnectionManager::OnFrame() {
    if (const std::shared_ptr<RealtimeClient> client = client_) { // its listeners may drop it
        if (!Utils::isProduction() && (WentDown(Key::F1) || WentDown(Key::F2)))
            client->SimulateConnectionLoss(WentDown(Key::F1) ? "Simulated timeout" : "Simulated loss");
        client->Service();
    }
    // This relies on the order of the enum. Shutdown passes the test too, but there the verdict is
    // to stay.
    if (state_.value() >= State::WaitingForPlayers)
        ValidateState();
    // Raised after the client was serviced, so that WatchAndValidateState looks at fresh data.
    checkIsDue_.Raise();
}

// ---- The state ---------------------------------------------------------------------------------------

bool PhotonConnectionManager::SetState(State newState) {
    // True means that the new state was entered and still holds after validation. Callers must not
    // go on as if they were in newState when they get false.
    if (!state_.Change(newState))
        return false;
    ValidateState();
    if (state_.value() == newState)
        return true;
    // Those who follow the state may go on at once, and a service may lack the region that is asked for.
    if (newState != State::Shutdown && state_.value() == State::Shutdown
        && shutdownReason_ != ShutdownReason::NoError) {
        Logger::LogError(
            fmt::format("{}Probably a bug. SetState() to {} but is not valid. The validated state is {}",
                logPrefix, NameOf(newState), NameOf(state_.value())));
    }
    return false;
}

bool PhotonConnectionManager::TransitState(State from, State to) {
    // After a shutdown a late transition just returns false, without reaching ExpectToTransit.
    // Coroutines that were overtaken by a shutdown end quietly this way.
    return state_.value() != State::Shutdown && state_.ExpectToTransit(from, to) && SetState(to);
}

bool PhotonConnectionManager::ExpectState(State expected) const {
    return state_.value() == State::Shutdown ? expected == State::Shutdown : state_.Expect(expected);
}

// Moves the state to the computed verdict. Shutdown() and TransitState() come back here through
// SetState(), so this repeats until state and verdict agree.
void PhotonConnectionManager::ValidateState() {
    const Verdict valid = ComputeValidState();
    // WaitForPlayers needs a count of zero ready players, so a flag left from an earlier match
    // would hold up everyone in the room. Each client clears its own here.
    const bool isReadyTooEarly =
        valid.state <= State::WaitingForPlayers && client_ && IsReady(client_->localPlayer());
    if (isReadyTooEarly && !client_->SetCustomProperties({{PhotonCustomPropertyKey::ready, false}})) {
        Logger::LogError(logPrefix + "SetCustomProperties: Failed to unset ready");
        Shutdown(ShutdownReason::FailedToSetCustomProperties);
        // The verdict was computed before this shutdown and no longer applies.
        return;
    }
    // The mode is remembered just while a joined room is in use, so a later room can't pass
    // IsInCorrectRoom on the strength of an old one.
    if (valid.state < State::WaitingForPlayers || valid.state == State::Shutdown)
        connectionModeWhenJoinRoom_ = Mode::Invalid;
    if (valid.state == state_.value())
        return;
    // Shutdown() also drops the client and records the reason, which a bare transition would not
    // do.
    if (valid.state == State::Shutdown)
        Shutdown(valid.reason);
    else
        TransitState(state_.value(), valid.state);
}

// Decides without changing anything. The reason in a verdict matters only if its state is
// Shutdown, and is Disconnected unless given.
PhotonConnectionManager::Verdict PhotonConnectionManager::ComputeValidState() const {
    const Verdict stay {state_.value()};
    switch (state_.value()) {
    case State::Pending:
    case State::Shutdown:
        return stay;
    case State::Connecting:
        // The client must exist before Connecting is entered, which is why Connect() creates it
        // ahead of the transition.
        return client_ && !IsInRoom() ? stay : Verdict {State::Shutdown, ShutdownReason::UnexpectedState};
    case State::Connected:
        return ValidStateOutsideOfRoom(ShutdownReason::Disconnected);
    case State::JoiningOrCreatingRoom:
        // Being in a room or not is both fine here, since the join may have gone through before
        // the state follows.
        return IsConnected() ? stay : Verdict {State::Shutdown};
    case State::WaitingForPlayers:
        // A lost room leads back to Connected if the connection and region still fit, while a
        // wrong room leads to Shutdown.
        return IsInCorrectRoom() ? stay : ValidStateOutsideOfRoom(ShutdownReason::Disconnected);
    case State::WaitingForAnnounceReady:
    case State::Started:
        break;
    }
    if (IsInRoomWithExpectedPlayers())
        return stay;
    ShutdownReason reason = ShutdownReason::Disconnected;
    // With two expected players, an opponent who leaves makes the count 1, so the reason is
    // OpponentLeftRoom as long as the local player is still in the correct room.
    if (IsConnected())
        reason = IsInCorrectRoom() ? ShutdownReason::OpponentLeftRoom : ShutdownReason::LocalPlayerLeftRoom;
    // A started match can't be resumed. Before the start, a player who is connected but in no room
    // may fall back to Connected and join again.
    return stay.state == State::Started ? Verdict {State::Shutdown, reason} : ValidStateOutsideOfRoom(reason);
}

PhotonConnectionManager::Verdict PhotonConnectionManager::ValidStateOutsideOfRoom(
    ShutdownReason reason) const {
    // Callers come here when no room is wanted or the present one doesn't fit, so being in a room
    // is as bad as having no connection.
    if (!IsConnected() || IsInRoom())
        return {State::Shutdown, reason};
    const std::string region = connectionConfig.value().resolvedCloudRegion();
    const bool isRightRegion = region.empty() || region == client_->region();
    // An empty region accepts whichever one was chosen. If the config changes from "eu" to "us"
    // while connected to "eu", the result is Shutdown with NoError, and the next connection uses
    // "us".
    return isRightRegion ? Verdict {State::Connected} : Verdict {State::Shutdown, ShutdownReason::NoError};
}

// It looks after the client has been serviced, when the new state has been validated.
Task<bool> PhotonConnectionManager::WaitForTransitState(State from, State to, CancellationToken) {
    if (!ExpectState(from))
        co_return false;
    // It waits for any departure from the state, then checks the target. A state that has already
    // moved on past the target by then gives false.
    co_await Until([this, from] { return state_.value() != from; });
    co_return state_.value() == to;
}

Task<bool> PhotonConnectionManager::WatchAndValidateState(
    State watched, std::function<bool()> isDone, CancellationToken) {
    while (state_.value() == watched) {
        // Validation comes before isDone, so the condition is judged in a state that matches the
        // room. The state is compared again because validation may have left it. If the condition
        // holds already, nothing is awaited.
        ValidateState();
        if (state_.value() == watched && isDone())
            co_return true;
        co_await checkIsDue_.Next();
    }
    co_return false;
}

bool PhotonConnectionManager::IsInCorrectRoom() const {
    const PhotonConnectionConfig& config = connectionConfig.value();
    if (!IsInRoom() || config.mode != connectionModeWhenJoinRoom_)
        return false;
    const std::string name = config.resolvedRoomName();
    // A quick match without a room name accepts any room. With friends the names must be equal, so
    // an empty resolved name doesn't match a room called "abc".
    return (name.empty() && !config.isPlayWithFriends()) || client_->room()->name == name;
}

bool PhotonConnectionManager::IsInRoomWithExpectedPlayers() const {
    const std::vector<RoomPlayer> players = Players();
    for (const RoomPlayer& player : players) {
        for (const std::string& key : expectedPlayerCustomPropertyKeys) {
            // One player whose properties haven't arrived yet is enough to keep the room from
            // counting as full.
            if (!player.properties.contains(key))
                return false;
        }
    }
    // The local player is included: with 2 expected, one remote player is needed. Outside a room
    // the list is empty and the count is 0.
    return std::ssize(players) == connectionConfig.value().expectedNumberOfPlayers;
}

std::vector<RoomPlayer> PhotonConnectionManager::Players() const {
    if (!IsInRoom())
        return {};
    std::vector<RoomPlayer> players = client_->RemotePlayers();
    players.push_back(client_->localPlayer());
    return players;
}

int PhotonConnectionManager::CountReadyPlayers() const {
    return int(std::ranges::count_if(Players(), IsReady));
}

// ---- Connecting --------------------------------------------------------------------------------------

void PhotonConnectionManager::EnsureConnect() {
    if (!connectionConfig.value().isPlayOnline())
        return;
    // Validation first, so that a connection that was lost or has the wrong region isn't mistaken
    // for a usable one.
    ValidateState();
    if (state_.value() == State::Connecting || state_.value() == State::Connected)
        return;
    ShutdownAndReset();
    // Nobody awaits the result; callers follow it through the state. The reset before it is needed
    // because Connect() starts from Pending without a client.
    Forget(Connect());
}

Task<bool> PhotonConnectionManager::Connect() {
    if (state_.value() != State::Pending || client_ || !connectionConfig.value().isPlayOnline())
        co_return false;
    shutdownReason_ = ShutdownReason::NoError;
    // The connectedToMaster listener makes the next transition, to Connected; this coroutine
    // merely waits for it.
    if (!ConnectUsingAppSettings() || !TransitState(State::Pending, State::Connecting))
        co_return false;
    co_return co_await WaitForTransitState(State::Connecting, State::Connected, {});
}

bool PhotonConnectionManager::ConnectUsingAppSettings() {
    const auto require = [](bool isGood, const char* failure) {
        if (!isGood)
            Logger::LogError(logPrefix + failure);
        return isGood;
    };
    const PhotonConnectionConfig& config = connectionConfig.value();
    RoomService& service = RoomService::Current();
    // The checks stop at the first failure, so one message is logged and no client is created.
    if (!require(!service.settings.roomApplicationId.empty(), "AppIdRealtime not set")
        || !require(!config.gameName.empty(), "gameName not set")
        || !require(config.gameVersion >= 1, "gameVersion not set"))
        return false;

    const std::string region = config.resolvedCloudRegion();
    const auto client =
        std::make_shared<RealtimeClient>(service.EnsureAddress(), service.settings.roomApplicationId);
    if (!require(client->Connect(region), "ConnectUsingSettings failed"))
        return false;
    // Kept only once Connect() has succeeded: after a failure client_ stays empty and the state
    // Pending, so another trial can start.
    client_ = client;
    ListenToService();
    ListenToRoom();
    Logger::Log(fmt::format("{}ConnectUsingSettings succeed. AppVersion={} {}", logPrefix,
        config.photonAppVersion(), region.empty() ? "" : "fixedRegion=" + region));
    return true;
}

void PhotonConnectionManager::ListenToService() {
    RealtimeClient& client = *client_;
    client.regionListReceived.Subscribe(client, [this] {
        Logger::Log(logPrefix + "OnRegionListReceived");
        Forget(ChooseRegion(*client_));
    });
    client.connectedToMaster.Subscribe(client, [this] {
        Logger::Log(logPrefix + "OnConnectedToMaster, region=" + client_->region());
        // Set before the transition, because followers of the state may read the statistics as
        // soon as it changes.
        statistics.photonCloudRegion = client_->region();
        TransitState(State::Connecting, State::Connected);
    });
    client.lobbyStatisticsUpdated.Subscribe(client, [this](const std::vector<LobbyStatistic>& lobbies) {
        lobbyStatistics_ = lobbies;
        const std::string prefix = connectionConfig.value().lobbyNamePrefix();
        // Lobbies without this game's prefix are dropped from the copy before the current one is
        // looked up.
        std::erase_if(
            lobbyStatistics_, [&](const LobbyStatistic& lobby) { return !lobby.name.starts_with(prefix); });
        UpdateLobbyStatistic();
    });
    client.disconnected.Subscribe(*this, [this](const std::string& cause) {
        Logger::Log(logPrefix + "OnDisconnected, cause=" + cause);
        Shutdown(ShutdownReason::Disconnected);
    });
}

void PhotonConnectionManager::ListenToRoom() {
    RealtimeClient& client = *client_;
    client.joinedRoom.Subscribe(client, [this] {
        Logger::Log(
            fmt::format("{}OnJoinedRoom roomName='{}' and waiting for other players (isMasterClient={})",
                logPrefix, client_->room()->name, client_->RemotePlayers().empty()));
        events.Publish(RoomEvent::JoinedRoom);
        // The matchmaking is handed this broker, and joinFailed answers through it with false.
        // Neither callback touches the state; JoinOrCreateRoom does that after the matchmaking has
        // finished.
        joinRoomResult_.Publish(true);
    });
    client.joinFailed.Subscribe(client, [this](int code, const std::string& message) {
        const char* what =
            connectionConfig.value().isPlayWithFriends() ? "OnJoinRoomFailed" : "OnJoinRandomFailed";
        Logger::Log(fmt::format("{}{}: [{}] {}", logPrefix, what, code, message));
        joinRoomResult_.Publish(false);
    });
    client.playerEntered.Subscribe(client, [this](const RoomPlayer& player) {
        LogPlayer("OnPlayerEnteredRoom", player);
        events.Publish(RoomEvent::PlayerEnteredRoom);
    });
    client.playerLeft.Subscribe(client, [this](const RoomPlayer& player) {
        LogPlayer("OnPlayerLeftRoom", player);
        events.Publish(RoomEvent::PlayerLeftRoom);
        // Ends a match at once when the opponent goes, rather than at the check in the next frame.
        ValidateState();
    });
    client.playerPropertiesUpdated.Subscribe(client, [this](const RoomPlayer& player) {
        LogPlayer("OnPlayerPropertiesUpdate", player);
        // The local player's own changes come back here too and are not published.
        if (player.number != client_->localPlayer().number)
            events.Publish(RoomEvent::RemotePlayerPropertiesUpdate);
    });
    client.roomChanged.Subscribe(client, [this] { checkIsDue_.Raise(); });
}

void PhotonConnectionManager::LogPlayer(const std::string& what, const RoomPlayer& player) const {
    // The client must be in a room here, as the pointer is not checked.
    const RoomView& room = *client_->room();
    // Compared by number, since a player who has left may be missing from the list: if 1 leaves
    // and 2 is now in front, 1 <= 2 still marks 1 as first.
    const bool isFirst = room.players.empty() || player.number <= room.players.front().number;
    Logger::Log(fmt::format("{}{} (isLocal={}, isMasterClient={}, actorNumber={})", logPrefix, what,
        player.number == room.ownNumber, isFirst, player.number));
}

Task<void> PhotonConnectionManager::ChooseRegion(CancellationToken) {
    if (!*isPingMinimumOfRegionsFinished) {
        const std::string summary = co_await client_->PingRegions();
        // Stored before the flag is set: a ping that doesn't come back leaves the flag unset, and
        // the next connection pings again.
        PlayerPrefsStore::photonBestRegionSummary.Set(summary);
        Logger::Log(logPrefix + "Storing PingMinimumOfRegions sumary result: " + summary);
        *isPingMinimumOfRegionsFinished = true;
    }
    if (!client_->ConnectToBestRegion(PlayerPrefsStore::photonBestRegionSummary.value())) {
        Logger::LogError(logPrefix + "ConnectToRegionMaster failed");
        Shutdown(ShutdownReason::Disconnected);
    }
}

void PhotonConnectionManager::UpdateLobbyStatistic() {
    const auto lobby =
        std::ranges::find(lobbyStatistics_, connectionConfig.value().lobbyName(), &LobbyStatistic::name);
    // Cleared first, so that numbers of the former lobby don't remain when the new one isn't
    // listed.
    statistics.lobbyStatistic.reset();
    if (lobby == lobbyStatistics_.end())
        return;
    statistics.lobbyStatistic = *lobby;
    Logger::Log(fmt::format("{}Lobby statistic (lobby={}, rooms={}, players={})", logPrefix, lobby->name,
        lobby->roomCount, lobby->playerCount));
}

// ---- To a full room ----------------------------------------------------------------------------------

Task<bool> PhotonConnectionManager::PerformWithRetry(
    std::string name, std::function<Task<bool>()> operation, CancellationToken, int trialLimit) {
    for (int trial = 0; trial < trialLimit; ++trial) {
        if (co_await operation())
            co_return true;
        // The delay grows slightly with each trial: the fourth has trial = 3 and waits 30 ms plus
        // a random part below 500.
        const int milliseconds =
            int(Rng().Below(500)) + 10 * trial; // so that two who have clashed don't again
        const std::string next =
            trial + 1 < trialLimit ? fmt::format("Will retry in {}ms", milliseconds) : "Give up retry";
        Log(LogLevel::Warning,
            fmt::format("{}Operation {} failed [{}/{}]. {}", logPrefix, name, trial + 1, trialLimit, next));
        co_await Delay(float(milliseconds) / 1000);
    }
    co_return false;
}

Task<bool> PhotonConnectionManager::EnsureWaitForPlayers(CancellationToken cancellation) {
    return PerformWithRetry(
        "EnsureWaitForPlayers", [this, cancellation] { return TryToWaitForPlayers(cancellation); },
        cancellation, mostTrials);
}

// Each step does the one thing that the present state calls for, so it can start anywhere. From
// Started it goes to Pending, Connected and WaitingForPlayers. An operation that returns false
// ends the trial, and PerformWithRetry begins another.
Task<bool> PhotonConnectionManager::TryToWaitForPlayers(CancellationToken cancellation) {
    bool isOnTheWay = true;
    for (int step = 0; isOnTheWay && step < mostStepsOfATrial; ++step) {
        ValidateState();
        switch (state_.value()) {
        case State::Pending:
            isOnTheWay = co_await Connect();
            break;
        case State::Connecting:
            // Someone else, such as EnsureConnect, has begun to connect; a second attempt would
            // need a reset.
            isOnTheWay = co_await WaitForTransitState(State::Connecting, State::Connected, cancellation);
            break;
        case State::Connected:
            isOnTheWay = co_await JoinOrCreateRoom();
            break;
        case State::JoiningOrCreatingRoom:
            isOnTheWay = co_await WaitForTransitState(
                State::JoiningOrCreatingRoom, State::WaitingForPlayers, cancellation);
            break;
        case State::WaitingForPlayers:
            co_return co_await WaitForPlayers(cancellation);
        case State::WaitingForAnnounceReady:
        case State::Started:
        case State::Shutdown:
            // isOnTheWay stays true, so the next step finds Pending and connects anew.
            ShutdownAndReset();
            break;
        }
    }
    co_return false;
}

Task<bool> PhotonConnectionManager::JoinOrCreateRoom() {
    if (!ExpectState(State::Connected))
        co_return false;
    const float rating = userEloRatingManager.GetPlayerRating();
    // Sent before a room is joined, because the opponent's StartGame reads the rating from these
    // properties.
    if (!client_->SetCustomProperties({{PhotonCustomPropertyKey::eloRating, rating}})) {
        Logger::LogError(logPrefix + "LocalPlayer.SetCustomProperties failed");
        Shutdown(ShutdownReason::FailedToSetCustomProperties);
        co_return false;
    }
    statistics.localPlayerRating = rating;
    // The state has to be entered before the matchmaking starts, as leaving it is what cancels the
    // matchmaking.
    if (!TransitState(State::Connected, State::JoiningOrCreatingRoom))
        co_return false;

    const Task<bool> matchmaking = RunMatchmaking(rating);
    const TaskStatus outcome = co_await Outcome(matchmaking);
    if (outcome == TaskStatus::Cancelled) // the state has gone elsewhere
        co_return false;
    // The result is read only if the task didn't fail.
    if (outcome == TaskStatus::Failed || !matchmaking.result()) {
        Logger::LogError(logPrefix + "JoinOrCreateRoom failed");
        // Back to Connected, so that the next trial can look for a room over the same connection.
        TransitState(State::JoiningOrCreatingRoom, State::Connected);
        co_return false;
    }
    Logger::Log(logPrefix + "JoinOrCreateRoom success");
    // Must directly precede the transition: WaitingForPlayers compares the mode at once, and a
    // validation before that would reset it to Invalid.
    connectionModeWhenJoinRoom_ = connectionConfig.value().mode;
    co_return TransitState(State::JoiningOrCreatingRoom, State::WaitingForPlayers);
}

Task<bool> PhotonConnectionManager::RunMatchmaking(float rating) {
    // A fresh lifetime for each run, since the last one has been ended by the change of state.
    matchmaking_ = Lifetime();
    // The lambda holds its own reference to the client, so a shutdown that empties client_ doesn't
    // pull it away from a request.
    const Matchmaking matchmaking {
        [client = client_](const RoomRequest& request) { return client->RequestRoom(request); },
        joinRoomResult_, connectionConfig, statistics};
    switch (connectionConfig.value().mode) {
    case Mode::EloRatingBasedQuickMatch:
        return PhotonEloRatingBasedMatchmakingManager::JoinRandomOrCreateRoomAsync(
            matchmaking, rating, matchmaking_);
    case Mode::PlayWithFriendsInvite:
        return PhotonPlayWithFriendsMatchmakingManager::InviteAsync(matchmaking, matchmaking_);
    case Mode::PlayWithFriendsJoin:
        return PhotonPlayWithFriendsMatchmakingManager::JoinAsync(matchmaking, matchmaking_);
    default:
        throw std::logic_error("This mode needs no room");
    }
}

// Players who are ready already are still so from an earlier match.
Task<bool> PhotonConnectionManager::WaitForPlayers(CancellationToken cancellation) {
    const auto areAllThere = [this] { return IsInRoomWithExpectedPlayers() && CountReadyPlayers() == 0; };
    if (!co_await WatchAndValidateState(State::WaitingForPlayers, areAllThere, cancellation))
        co_return false;
    co_return TransitState(State::WaitingForPlayers, State::WaitingForAnnounceReady);
}

Task<bool> PhotonConnectionManager::AnnounceReady(CancellationToken cancellation) {
    if (!ExpectState(State::WaitingForAnnounceReady))
        co_return false;
    if (!client_->SetCustomProperties({{PhotonCustomPropertyKey::ready, true}})) {
        Logger::LogError(logPrefix + "Failed to announce ready");
        // The state is left as it is, so the caller decides whether to try again or shut down.
        co_return false;
    }
    // Without a room both counts would be 0 and match. The validation ahead of this check leaves
    // the state first.
    const auto areAllReady = [this] { return CountReadyPlayers() == std::ssize(Players()); };
    if (!co_await WatchAndValidateState(State::WaitingForAnnounceReady, areAllReady, cancellation))
        co_return false;
    co_return StartGame();
}

Task<void> PhotonConnectionManager::GiveUpOpponentLater(CancellationToken) {
    // The caller cancels this when the answer arrives. If the connection is already down by then,
    // Shutdown() does nothing.
    co_await Delay(secondsToAnswer);
    Shutdown(ShutdownReason::OpponentLeftRoom);
}

bool PhotonConnectionManager::StartGame() {
    if (!TransitState(State::WaitingForAnnounceReady, State::Started))
        return false;
    for (const RoomPlayer& player : client_->RemotePlayers()) {
        // A player without a rating leaves the previous value in place; with several opponents the
        // last rating stays.
        if (const std::optional<float> rating = player.Find<float>(PhotonCustomPropertyKey::eloRating)) {
            userEloRatingManager.SetOpponentRating(*rating);
            statistics.opponentRating = *rating;
        }
    }
    return true;
}

// ---- The end -----------------------------------------------------------------------------------------

void PhotonConnectionManager::Shutdown(ShutdownReason reason) {
    // A second shutdown is ignored, so the first reason stands.
    if (!CanShutdown())
        return;
    // Set before the state changes, because the subscriber in OnCreated passes it on to the
    // statistics.
    shutdownReason_ = reason;
    // client_ is emptied before disconnecting, so code that runs meanwhile already finds no
    // connection.
    if (const std::shared_ptr<RealtimeClient> client = std::move(client_))
        client->Disconnect();
    Logger::Log(fmt::format("{}Shutdown (reason={})", logPrefix, NameOf(reason)));
    SetState(State::Shutdown);
}

void PhotonConnectionManager::ShutdownAndReset() {
    if (state_.value() == State::Pending)
        return;
    Shutdown(ShutdownReason::NoError);
    // Reset after the shutdown, whose report may still contain the count. Pending then lets the
    // statistics accept a new outcome.
    statistics.recoverFromDisconnectCount = 0;
    SetState(State::Pending);
}

} // namespace VidirIror
