#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "games/pong/network/VidirIrorPlayersConfig.h"

namespace VidirIror {

class PhotonConnectionManager;
class VidirIrorGameStateBridge;

// Keeps the local player's name, voice wish and version in step with the user and with the room, and reads
// the opponent's.
class VidirIrorPlayersConfigManager : public Component {
public:
    // Set by the scene
    Ref<VidirIrorGameStateBridge> bridge;
    Ref<PhotonConnectionManager> connectionManager;

    const ReactiveProperty<VidirIrorPlayersConfig>& playersConfig() const { return playersConfig_; }
    const VidirIrorPlayerConfig& localPlayerConfig() const {
        return playersConfig_.value().localPlayerConfig;
    }
    bool isAudioChatEnabled() const { return localPlayerConfig().isAudioChatEnabled; }

    static std::string ValidatePartialScreenName(const std::string& screenName); // while it is typed
    static bool IsScreenNameValid(const std::string& screenName);

    void UpdateLocalPlayerConfig(const std::function<void(VidirIrorPlayerConfig&)>& change);

    void SetAudioChatEnabled(bool isEnabled);
    Task<bool> RequestAudioChat(); // false if the microphone is refused
    Task<void> FixAudioChatPermissionIfNeeded();

    Task<void> CopyLocalPlayerConfigFromCurrentUser();
    Task<bool> CopyLocalPlayerConfigToCurrentUser(bool shouldSaveToRemoteFirst); // false if nothing differs
    Task<void> SaveInBackground(); // whether the backend takes it or not

    void GenerateRandomRemotePlayerConfig(); // for the computer, when it steps in

protected:
    void OnStart() override;

private:
    void SetRemotePlayerConfig(const VidirIrorPlayerConfig& remote);
    void CopyLocalPlayerConfigToPhotonPlayer();
    void CopyRemotePlayerConfigFromPhotonPlayer();

    ReactiveProperty<VidirIrorPlayersConfig> playersConfig_;
};

} // namespace VidirIror
