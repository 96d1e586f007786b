#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/GroupOpacity.h"
#include "games/jump/skipnik/JumpRopeGameConfig.h"
#include "games/jump/skipnik/animals/JumpRopeCharacter.h"

namespace JumpRope {

// A new animal hops before turning sun rays, under its name.
class UnlockCharacterCelebration : public Component {
public:
    void Initialize(const JumpRopeGameConfig& config, int newCharacterIndex);
    Task<void> Play();                   // for 5 s
    Task<void> Disappear(float seconds); // and is destroyed

private:
    Ref<JumpRopeCharacter> animal_;
    Ref<SceneObject> animalPositioner_;
    Ref<GroupOpacity> topBar_;
};

} // namespace JumpRope
