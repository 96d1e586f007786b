/*
 * Moves the players' configurations between the backend user, the reactive playersConfig_ and the
 * room. OnStart connects them: a change of the local configuration or of the connection copies the
 * local player to the room, and room events bring the opponent's data back. Local changes go
 * through UpdateLocalPlayerConfig, so setting a value is enough to publish it. Saving it with the
 * user is a separate step, which SetAudioChatEnabled starts by itself.
 */
#include "games/pong/network/VidirIrorPlayersConfigManager.h"

#include "backend/ParseGraphQLManager.h"
#include "engine/async/CombineLatest.h"
#include "engine/core/Random.h"
#include "engine/text/Encoding.h"
#include "foundation/platform/PermissionsManager.h"
#include "games/pong/VidirIrorGameStateBridge.h"
#include "games/pong/network/PhotonConnectionManager.h"
#include "games/pong/network/RandomNameGenerator.h"

namespace VidirIror {

using PropertyKey = VidirIrorPlayerConfig::PhotonCustomPropertyKey;

// An emoji outside the basic plane takes two units, so fifteen of them fill a name.
static constexpr std::size_t shortestName = 3, longestName = 30; // in UTF-16 units

static bool IsBlank(std::string_view text) {
    constexpr std::string_view ideographicSpace = "\u3000";
    // Takes one blank off the front in each round. The ideographic space is three bytes long in
    // UTF-8 and must be matched whole, since its single bytes also occur in other characters.
    while (text.starts_with(ideographicSpace) || text.find_first_of(" \t\r\n") == 0)
        text.remove_prefix(text.starts_with(ideographicSpace) ? ideographicSpace.size() : 1);
    return text.empty();
}

// Between two characters, never within one.
static std::string CutToLongestName(const std::string& name) {
    const auto continuesCharacter = [](char byte) { return (byte & 0xC0) == 0x80; };
    // No UTF-16 unit needs more than four bytes of UTF-8, so this start loses nothing that would
    // fit and spares measuring a very long text.
    std::size_t size = std::min(name.size(), 4 * longestName);
    // At the full size, name[size] is the closing zero, which continues no character, so a short
    // name passes whole. With 29 letters and a four-byte emoji, the size starts at 33 with 31
    // units, steps back over the emoji's bytes and stops at 29.
    while (size > 0 && (continuesCharacter(name[size]) || Utf16Length(name.substr(0, size)) > longestName))
        --size;
    return name.substr(0, size);
}

// The server may be anybody's, and a line break would forge a line in the log.
static std::string CleanNickname(std::string nickname) {
    // The byte must be unsigned: as a signed char, each byte from 0x80 up would be less than a
    // space, and letters beyond ASCII would be erased.
    std::erase_if(nickname, [](unsigned char byte) { return byte < ' ' || byte == 0x7F; });
    return VidirIrorPlayersConfigManager::ValidatePartialScreenName(nickname);
}

// Only cuts, and doesn't ask for the shortest length, as a name that is being typed starts out too
// short. IsScreenNameValid checks both ends.
std::string VidirIrorPlayersConfigManager::ValidatePartialScreenName(const std::string& screenName) {
    return IsBlank(screenName) ? "" : CutToLongestName(screenName);
}

bool VidirIrorPlayersConfigManager::IsScreenNameValid(const std::string& screenName) {
    const std::size_t length = Utf16Length(screenName);
    return !IsBlank(screenName) && length >= shortestName && length <= longestName;
}

void VidirIrorPlayersConfigManager::OnStart() {
    using State = PhotonConnectionState;
    const auto isConnected = Values(connectionManager->state()).Map([](State state) {
        // This relies on the order of the enum: the states from Connected upward count, apart from
        // Shutdown.
        return state >= State::Connected && state != State::Shutdown;
    });
    const auto local = Values(playersConfig_).Map([](const VidirIrorPlayersConfig& players) {
        return players.localPlayerConfig;
    });
    // Either side sets this off, so a configuration made before the connection is sent once it
    // stands, and later changes follow at once.
    CombineLatest(isConnected.Changes(), local.Changes()).Subscribe(*this, [this](const auto& latest) {
        if (std::get<bool>(latest))
            CopyLocalPlayerConfigToPhotonPlayer();
    });

    connectionManager->events.Subscribe(*this, [this](PhotonConnectionManager::RoomEvent event) {
        // When the computer has stepped in, the remote configuration is the computer's, and a late
        // room event must not overwrite it.
        if (event != PhotonConnectionManager::RoomEvent::PlayerLeftRoom
            && !bridge->setupConfig.value().isOpponentReplacedByComputer)
            CopyRemotePlayerConfigFromPhotonPlayer();
    });

    // Mapping to the flag before Changes keeps a new name or version from setting the audio again.
    local.Map([](const VidirIrorPlayerConfig& player) { return player.isAudioChatEnabled; })
        .Changes()
        .Subscribe(
            *this, [this](bool isEnabled) { bridge->agoraManager->SetPreferEnableLocalAudio(isEnabled); });
}

void VidirIrorPlayersConfigManager::UpdateLocalPlayerConfig(
    const std::function<void(VidirIrorPlayerConfig&)>& change) {
    // The change is made on a copy and set in one go, so subscribers never see the new values with
    // an old version.
    VidirIrorPlayersConfig players = playersConfig_.value();
    change(players.localPlayerConfig);
    // Comes after the change, so the version is the connection's whatever the caller wrote.
    players.localPlayerConfig.version = connectionManager->connectionConfig.value().gameVersion;
    playersConfig_.Set(players);
}

void VidirIrorPlayersConfigManager::SetRemotePlayerConfig(const VidirIrorPlayerConfig& remote) {
    playersConfig_.Set({localPlayerConfig(), remote});
}

void VidirIrorPlayersConfigManager::GenerateRandomRemotePlayerConfig() {
    SetRemotePlayerConfig({RandomNameGenerator::Generate(), Rng().Between(0, 1) < 0.5f});
}

// ---- The wish to talk --------------------------------------------------------------------------------

void VidirIrorPlayersConfigManager::SetAudioChatEnabled(bool isEnabled) {
    UpdateLocalPlayerConfig(
        [isEnabled](VidirIrorPlayerConfig& player) { player.isAudioChatEnabled = isEnabled; });
    Forget(SaveInBackground());
}

Task<bool> VidirIrorPlayersConfigManager::RequestAudioChat() {
    const bool isGranted = co_await PermissionsManager::instance().RequestMicrophonePermissionIfNeeded();
    if (isGranted)
        SetAudioChatEnabled(true);
    co_return isGranted;
}

// The microphone is asked for only if the player wishes to talk. A refusal switches the wish off
// and saves that.
Task<void> VidirIrorPlayersConfigManager::FixAudioChatPermissionIfNeeded() {
    if (isAudioChatEnabled()
        && !co_await PermissionsManager::instance().RequestMicrophonePermissionIfNeeded())
        SetAudioChatEnabled(false);
}

// ---- The user ----------------------------------------------------------------------------------------

// Rooms need no account, so who cannot get one plays without.
Task<void> VidirIrorPlayersConfigManager::CopyLocalPlayerConfigFromCurrentUser() {
    ParseGraphQLManager& backend = ParseGraphQLManager::instance();
    // The outcome is ignored because the user is read again below, and a default one stands in if
    // there is still none.
    if (!backend.currentUser().value())
        co_await Outcome(backend.GetCurrentLoginAnonymously());
    const ParseCurrentUser user =
        backend.currentUser().value() ? *backend.currentUser().value() : ParseCurrentUser();
    UpdateLocalPlayerConfig([&](VidirIrorPlayerConfig& player) {
        player.screenName = user.screenNameForVidirIror.value_or("");
        // A user who never chose has audio chat on.
        player.isAudioChatEnabled = user.audioChatForVidirIror.value_or(true);
    });
}

Task<bool> VidirIrorPlayersConfigManager::CopyLocalPlayerConfigToCurrentUser(bool shouldSaveToRemoteFirst) {
    // The player is captured by value, so the save holds the configuration as it was at the call,
    // even if it changes before the update runs.
    const auto change = [player = localPlayerConfig()](const ParseCurrentUser& before) {
        ParseCurrentUser user = before;
        // A missing name and an empty one count as equal, so an empty name isn't written to a user
        // who has none.
        if (user.screenNameForVidirIror.value_or("") != player.screenName)
            user.screenNameForVidirIror = player.screenName;
        user.audioChatForVidirIror = player.isAudioChatEnabled;
        // An empty optional says that there is nothing to save.
        return user == before ? std::nullopt : std::optional(user);
    };
    return ParseGraphQLManager::instance().UpdateCurrentUser(change, shouldSaveToRemoteFirst);
}

Task<void> VidirIrorPlayersConfigManager::SaveInBackground() {
    co_await Outcome(CopyLocalPlayerConfigToCurrentUser(false));
}

// ---- The room ----------------------------------------------------------------------------------------

void VidirIrorPlayersConfigManager::CopyLocalPlayerConfigToPhotonPlayer() {
    const std::shared_ptr<RealtimeClient>& client = connectionManager->client();
    if (!client)
        return;
    const VidirIrorPlayerConfig& local = localPlayerConfig();
    const bool isAccepted = client->ChangeLocalPlayer([&](RoomPlayer& player) {
        player.nickname = local.screenName;
        // Stored as a byte because CopyRemotePlayerConfigFromPhotonPlayer looks it up by that
        // type.
        player.properties[PropertyKey::isAudioChatEnabled] = std::uint8_t(local.isAudioChatEnabled);
        player.properties[PropertyKey::version] = local.version;
    });
    if (isAccepted)
        Logger::Log(
            "VidirIrorPlayersConfigManager: CopyLocalPlayerConfigToPhotonPlayer: " + local.ToString());
    else
        Logger::LogError("VidirIrorPlayersConfigManager: CopyLocalPlayerConfigToPhotonPlayer failed");
}

void VidirIrorPlayersConfigManager::CopyRemotePlayerConfigFromPhotonPlayer() {
    // A copy of the pointer, which keeps the client alive while subscribers run inside the loop.
    const std::shared_ptr<RealtimeClient> client = connectionManager->client();
    if (!client)
        return;
    for (const RoomPlayer& player : client->RemotePlayers()) {
        // Starts from what is known already, so a blank nickname or a missing property leaves the
        // last value standing.
        VidirIrorPlayerConfig remote =
            playersConfig_.value().remotePlayerConfig.value_or(VidirIrorPlayerConfig());
        if (const std::string name = CleanNickname(player.nickname); !name.empty())
            remote.screenName = name;
        remote.isAudioChatEnabled =
            player.Find<std::uint8_t>(PropertyKey::isAudioChatEnabled).value_or(remote.isAudioChatEnabled)
            != 0;
        remote.version = player.Find<std::int32_t>(PropertyKey::version).value_or(remote.version);
        SetRemotePlayerConfig(remote);
        Logger::Log(
            "VidirIrorPlayersConfigManager: CopyRemotePlayerConfigFromPhotonPlayer: " + remote.ToString());
    }
}

} // namespace VidirIror
