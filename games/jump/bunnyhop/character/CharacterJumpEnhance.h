#pragma once

#include "engine/motion/EffectSequence.h"
#include "engine/scene/Ref.h"
#include "games/jump/platformer/CharacterAbility.h"
#include "games/jump/platformer/CharacterJump.h"

namespace BunnyHop {

// Higher jumps for a while. Its own feedbacks play for as long.
class CharacterJumpEnhance : public Platformer::CharacterAbility {
public:
    Ref<EffectSequence> boostedJumpStartFeedback; // set by the scene

    // Takes the place of a boost that is going on.
    void EnhanceJumpHeight(float targetJumpHeight, float seconds);
    void EndBoost();

protected:
    void OnStart() override;

private:
    Ref<Platformer::CharacterJump> jump_;
    float originalJumpingPower_ = 0;
    Ref<EffectSequence> originalJumpStartFeedback_;
    bool isBoosted_ = false;
};

} // namespace BunnyHop
