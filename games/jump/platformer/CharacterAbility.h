#pragma once

#include "engine/motion/EffectSequence.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "games/jump/OptionalFeedbacks.h"
#include "games/jump/platformer/Character.h"

namespace Platformer {

// Something that the character on the same object can do.
class CharacterAbility : public Component {
public:
    // Set by the scene
    bool isPermitted = true;
    Ref<EffectSequence> startFeedbacks; // may be missing

protected:
    Character& character() const { return *object().Find<Character>(); }

    void PlayStartFeedbacks() const { PlayIfPresent(startFeedbacks); }
    void StopStartFeedbacks() const { StopIfPresent(startFeedbacks); }
};

} // namespace Platformer
