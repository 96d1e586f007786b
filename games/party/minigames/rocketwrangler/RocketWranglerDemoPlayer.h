#pragma once

#include "engine/scene/Ref.h"
#include "gameframework/demo/DemoPlayerBase.h"
#include "games/party/minigames/rocketwrangler/RocketAttacker.h"

namespace Bomblin::RocketWrangler {

// Waits until a rocket is near, then steps to the side that takes its mark out of the rocket's line.
class RocketWranglerDemoPlayer : public DemoPlayerBase {
protected:
    void Play() override;

private:
    float EscapeFrom(const RocketAttacker& rocket) const;

    Ref<RocketAttacker> dodged_; // the last one
};

} // namespace Bomblin::RocketWrangler
