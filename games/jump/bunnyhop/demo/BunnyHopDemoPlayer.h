#pragma once

#include "engine/scene/Ref.h"
#include "gameframework/demo/DemoPlayerBase.h"
#include "games/jump/bunnyhop/demo/RouteFinder.h"

namespace BunnyHop {

class BunnyHopGameManager;

// Steps aside and jumps as a RouteFinder advises. A beginner looks around for longer after each landing,
// steps a little beside the place, jumps late, and sometimes forgets to steer.
class BunnyHopDemoPlayer : public DemoPlayerBase {
public:
    Ref<BunnyHopGameManager> game; // set by the scene

protected:
    void Play() override;

private:
    float PlaceFor(float x) const;

    RouteFinder route_;
    // Game seconds
    double lastRise_ = 0; // from the top of a hop on, one looks for the next ledge
    double steersAgain_ = 0;
};

} // namespace BunnyHop
