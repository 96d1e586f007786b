#pragma once

#include "engine/scene/Ref.h"
#include "gameframework/demo/DemoPlayerBase.h"
#include "games/party/minigames/slapfish/FishBehaviour.h"

namespace Bomblin::SlapFish {

// Waits with its inner hand drawn back, and slaps each fish near the top of its leap.
class SlapFishDemoPlayer : public DemoPlayerBase {
protected:
    void Play() override;

private:
    Ref<FishBehaviour> fish_; // the newest of its own
    float timingError_ = 0;
};

} // namespace Bomblin::SlapFish
