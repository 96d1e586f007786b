#pragma once

#include "games/pong/court/Court.h"
#include "games/pong/match/VidirIrorLifeManager.h"

class ARGameCore;
class TextRenderer;

namespace VidirIror {

// What stands in the near end of the court. All but the camera's picture is hidden until a match begins.
struct MatchDisplays {
    Ref<VidirIrorLifeManager> leftLifeController; // always the local player's
    Ref<VidirIrorLifeManager> rightLifeController;
    Ref<TextRenderer> scoreboardRightLabel; // in practice
    Ref<TextRenderer> serveLabel;           // for as long as the ball waits for its serve; may be missing
};

MatchDisplays AddMatchDisplays(const Court& court, ARGameCore& core);

} // namespace VidirIror
