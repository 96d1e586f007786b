#pragma once

#include "gameframework/ingame/GameUIManager.h"

namespace VidirIror {

// Asks before it stops a match, whose end counts for two.
class PongUIManager : public GameUIManager {
public:
    void OnTapGameControlViewStopButton() override;
};

} // namespace VidirIror
