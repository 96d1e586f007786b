/*
 * Opens the chest when something permitted enters its trigger.
 */
#include "progression/postgame/BreakOpenChest.h"

#include "engine/input/Keys.h"
#include "engine/physics/Collider.h"
#include "foundation/configuration/Utils.h"

namespace RewardSystem {

void BreakOpenChest::OnCreated() {
    object().Find<Collider>()->triggerEntered.Subscribe(*this, [this](const Ref<Collider>& other) {
        if (isInteractable && (!players || other->object().IsWithin(*players)))
            Open();
    });
}

void BreakOpenChest::OnFrame() {
    // Outside production the W key opens the chest too, even while isInteractable is false, which
    // holds back only the trigger.
    if (!Utils::isProduction() && WentDown(Key::W))
        Open();
}

void BreakOpenChest::Open() {
    // Sets the value only once, however many bodies touch the chest.
    if (!isOpened.value())
        isOpened.Set(true);
}

} // namespace RewardSystem
