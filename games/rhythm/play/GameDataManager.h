#pragma once

#include "engine/scene/Component.h"
#include "games/rhythm/play/EndGameInfo.h"

namespace Rhythm {

// Keeps a finished song as the player's record, if it is the best so far.
class GameDataManager : public Component {
public:
    void HandleEndGameInfo(const EndGameInfo& info) const;
};

} // namespace Rhythm
