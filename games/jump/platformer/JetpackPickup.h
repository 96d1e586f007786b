/*
 * Sets the permission that the picker's jetpack reads in each frame; a picker without a jetpack
 * uses up the item all the same.
 */
#pragma once

#include "engine/scene/Ref.h"
#include "games/jump/platformer/Character.h"
#include "games/jump/platformer/CharacterJetpack.h"
#include "games/jump/platformer/PickableItem.h"

namespace Platformer {

// Permits its picker to fly.
class JetpackPickup : public PickableItem {
protected:
    void Pick(Character& picker) override {
        if (const Ref<CharacterJetpack> jetpack = picker.FindAbility<CharacterJetpack>())
            jetpack->isPermitted = true;
    }
};

} // namespace Platformer
