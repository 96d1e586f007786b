#pragma once

#include "engine/scene/Ref.h"
#include "gameframework/demo/DemoPlayerBase.h"
#include "games/party/minigames/eggdrop/EggDropBasketBehaviour.h"

namespace Bomblin::EggDrop {

// Squats when a basket that wants an egg is about to pass below.
class EggDropDemoPlayer : public DemoPlayerBase {
protected:
    void Play() override;

private:
    Ref<EggDropBasketBehaviour> served_; // the last one
    double standUpTime_ = 0;             // in game seconds
    float timingError_ = 0;
};

} // namespace Bomblin::EggDrop
