/*
 * Says what each item does to the character that takes it. Items only pass the event on: the
 * cherry and the flag to the state controller, the carrot and the jetpack to abilities or input,
 * which then keep the time themselves.
 */
#include "games/jump/bunnyhop/character/Pickups.h"

#include "engine/async/Event.h"
#include "engine/scene/SceneObject.h"
#include "games/jump/bunnyhop/character/BunnyHopCharacterGameStateController.h"
#include "games/jump/bunnyhop/character/CharacterJumpEnhance.h"
#include "games/jump/platformer/CharacterInput.h"

namespace BunnyHop {

using Platformer::Character;
using Platformer::CharacterController;

void BHCherryV2::Pick(Character& picker) {
    if (const auto hero = picker.object().Find<BunnyHopCharacterGameStateController>())
        hero->PlayerPickedUpCherry();
}

void BHFlag::Pick(Character& picker) {
    if (const auto hero = picker.object().Find<BunnyHopCharacterGameStateController>())
        hero->PlayerReachedGoal();
}

void BHGoldenCarrot::Pick(Character& picker) {
    if (const auto boost = picker.FindAbility<CharacterJumpEnhance>())
        boost->EnhanceJumpHeight(targetJumpHeight, enhancementTime);
}

void BHJetpack::Pick(Character& picker) {
    JetpackPickup::Pick(picker);
    Platformer::CharacterInput& input = picker.input();
    input.PressJetpackButton();
    // The delay runs on the picker's input, not on the item, so that ResetStates can call it off
    // with the input's CancelCalls.
    input.CallAfter(jetpackTime, [&input] { input.ReleaseJetpackButton(); });
}

Ref<CharacterController> BHMushroomV2::FindTarget(const Collider& other) const {
    return other.object().Find<CharacterController>();
}

void BHPushAwayOnTouch::OnStart() {
    Collider& area = *object().Find<Collider>();
    // Staying counts as well as entering, since the squeeze may begin only after the first touch.
    for (Event<Ref<Collider>>* touch : {&area.triggerEntered, &area.triggerStayed})
        touch->Subscribe(*this, [this](const Ref<Collider>& other) { HandleTouch(other); });
}

void BHPushAwayOnTouch::HandleTouch(const Ref<Collider>& other) const {
    const Ref<CharacterController> controller = CharacterController::GroundedOn(other);
    // Needs something overhead as well as a floor, and the floor must not be this very object.
    if (controller && controller->IsCollidingAbove() && &controller->standingOn()->object() != &object())
        controller->DisableCollisionsWithOneWayPlatforms(onTouchDisableCollisionsWithOneWayPlatformsTime);
}

} // namespace BunnyHop
