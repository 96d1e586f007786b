#pragma once

#include "engine/scene/Ref.h"
#include "gameframework/demo/DemoPlayerBase.h"
#include "games/jump/bunnyhop/BunnyHop.h"
#include "games/jump/bunnyhop/demo/RouteFinder.h"

namespace BunnyHop {

class BunnyHopGameManager;

// Steps aside and jumps as a RouteFinder advises.
class BunnyHopDemoPlayer : public DemoPlayerBase {
public:
    Ref<BunnyHopGameManager> game; // set by the scene

protected:
    void Play() override;

private:
    RouteFinder route_;
};

} // namespace BunnyHop
