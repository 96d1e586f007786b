#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/scene/Component.h"
#include "foundation/session/VidirIrorGameMode.h"

#include <optional>
#include <string>

namespace VidirIror {

struct VidirIrorSetupConfig {
    VidirIrorGameMode mode = VidirIrorGameMode::Invalid;
    bool isOpponentReplacedByComputer = false;
};

struct VidirIrorPlayerConfig {
    std::string screenName;
    bool isAudioChatEnabled = false;
    std::string version;
};

struct VidirIrorPlayersConfig {
    VidirIrorPlayerConfig localPlayerConfig;
    std::optional<VidirIrorPlayerConfig> remotePlayerConfig;
};

// What a game of pong lets the screens below it know.
class VidirIrorGameStateBridge : public Component {
public:
    ReactiveProperty<VidirIrorSetupConfig> setupConfig;
    ReactiveProperty<VidirIrorPlayersConfig> playersConfig;
    ReactiveProperty<int> numberOfActiveRemoteUsers; // who can be heard
};

} // namespace VidirIror
