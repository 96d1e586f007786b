#pragma once

#include "games/pong/VidirIrorSetupConfig.h"
#include "games/pong/network/VidirIrorPlayersConfigManager.h"
#include "games/pong/network/voice/AgoraManager.h"

namespace VidirIror {

// Stands at the top of the pong's scene, where screens that are made later find it among their parents.
class VidirIrorGameStateBridge : public Component {
public:
    ReactiveProperty<VidirIrorSetupConfig> setupConfig; // written by the set-up alone
    Ref<VidirIrorPlayersConfigManager> playersConfigManager;
    Ref<AgoraManager> agoraManager;
};

} // namespace VidirIror
