#pragma once

#include "engine/motion/EffectSequence.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Ref.h"
#include "foundation/common/AsyncMessageBroker.h"
#include "games/jump/bunnyhop/platforms/StandalonePlatform.h"

namespace BunnyHop {

// Gives way a while after somebody has stepped on it, and comes back later.
class FragilePlatform : public StandalonePlatform {
public:
    // Set by the template. Milliseconds: the first two from the touch, the others from when it gave way.
    int standableTime = 1800;
    int breakingFeedbacksStartTime = 1800;
    int respawnTime = 2000;
    int respawnFeedbacksStartTime = 1800;
    Ref<Collider> collider2D;              // carries characters
    Ref<Collider> trigger;                 // notices them; else the object's own does
    Ref<EffectSequence> standingFeedbacks; // all three may be missing
    Ref<EffectSequence> breakingFeedbacks;
    Ref<EffectSequence> respawnFeedbacks;

    AsyncMessageBroker<> triggerDisappearance; // means nothing until the platform is back

protected:
    void OnStart() override;

private:
    Task<void> BreakAndRespawn();
};

} // namespace BunnyHop
