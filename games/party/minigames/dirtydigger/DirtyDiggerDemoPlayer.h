#pragma once

#include "engine/scene/Ref.h"
#include "gameframework/demo/DemoPlayerBase.h"
#include "games/party/minigames/dirtydigger/InteractableBlock.h"

namespace Bomblin::DirtyDigger {

// Punches what is worth its while, and digs on when the top row has nothing of that.
class DirtyDiggerDemoPlayer : public DemoPlayerBase {
protected:
    void Play() override;

private:
    Ref<InteractableBlock> BestTreasure();

    bool isPunching_ = false;
    double nextMove_ = 0; // in game seconds
};

} // namespace Bomblin::DirtyDigger
