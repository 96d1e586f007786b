/*
 * Keeps the state of the hero's run and passes its changes on. Changes of character or control
 * type arrive through subscriptions, while fruit, jumps and the goal are reported by calls from
 * outside. The pose flag decides which of two sources moves the character, and ResetStates brings
 * everything that a run can change back to its start.
 */
#include "games/jump/bunnyhop/character/BunnyHopCharacterGameStateController.h"

#include "engine/input/Keys.h"
#include "engine/scene/Ref.h"
#include "gameframework/kit/DeveloperKeys.h"
#include "games/jump/bunnyhop/character/BunnyPoseHorizontalMovmentController.h"
#include "games/jump/bunnyhop/character/CharacterJumpEnhance.h"
#include "games/jump/detection/VelocityBasedJumpDetector.h"
#include "games/jump/platformer/CharacterHorizontalMovement.h"
#include "games/jump/platformer/CharacterJump.h"

#include <fmt/format.h>

#include <array>

namespace BunnyHop {

void BunnyHopCharacterGameStateController::OnCreated() {
    character_ = object().Find<Platformer::Character>();
    // The parent is dereferenced at once, so the hero must already hang under another object here.
    originalParent_ = *object().parent();
    velocityBasedJumpDetector_ = object().FindInChildren<VelocityBasedJumpDetector>(Search::InactiveToo);
    bunnyPoseHorizontalMovmentController_ =
        object().FindInChildren<BunnyPoseHorizontalMovmentController>(Search::InactiveToo);

    // The lookups above come first because the callbacks use what they found.
    characterType.Subscribe(*this, [this](CharacterType type) { ShowModel(type); });
    controlType.Subscribe(*this,
        [this](BunnyHopControlType type) { bunnyPoseHorizontalMovmentController_->UseControlType(type); });
    // Assigns the flag its own value, to carry it over to the detector, the steering and the
    // abilities.
    SetDisablePoseController(disablePoseController_);
}

void BunnyHopCharacterGameStateController::ShowModel(CharacterType type) {
    // The array is in the order of CharacterType; a new type needs its model at the same place, or
    // `at` throws.
    const Ref<SceneObject> model = std::array {bunny, monkey, alicorn}.at(std::size_t(type));
    if (model == character_->model)
        return;
    if (character_->model)
        character_->model->SetActive(false);
    model->SetActive(true);
    character_->model = model;
}

void BunnyHopCharacterGameStateController::OnFrame() {
    // Up only reports the jump here, as the detector's callback is silent in this mode;
    // CharacterJump reads the input for itself.
    if (DeveloperKeyWentDown(Key::P))
        SetDisablePoseController(!disablePoseController_);
    else if (disablePoseController_ && WentDown(Key::Up))
        PlayerJumped();
}

// Pose and keyboard are switched together and in opposite senses, so that the two never drive the
// character at once.
void BunnyHopCharacterGameStateController::SetDisablePoseController(bool isDisabled) {
    disablePoseController_ = isDisabled;
    velocityBasedJumpDetector_->invokeCallbacks = !isDisabled;
    bunnyPoseHorizontalMovmentController_->SetEnabled(!isDisabled);
    character_->FindAbility<Platformer::CharacterHorizontalMovement>()->readsInput = isDisabled;
    character_->FindAbility<Platformer::CharacterJump>()->readsInput = isDisabled;
}

void BunnyHopCharacterGameStateController::SetPoint(int point) {
    point_ = point;
    scoreboard->UpdateScore(fmt::format("×{}", point), false);
}

void BunnyHopCharacterGameStateController::ResetStates() {
    SetPoint(0);
    ReturnToOriginalParent();
    character_->controller().velocity = {0, 0};
    // BHJetpack leaves a delayed button release with this input. It is cancelled, lest it cut into
    // the next run, and the buttons are released right away instead.
    character_->input().CancelCalls();
    character_->input().ReleaseAllButtons();
    if (const Ref<CharacterJumpEnhance> boost = character_->FindAbility<CharacterJumpEnhance>())
        boost->EndBoost();
}

void BunnyHopCharacterGameStateController::ReturnToOriginalParent() {
    if (originalParent_ && object().parent() != &*originalParent_)
        object().SetParent(*originalParent_, Placement::KeepInWorld);
}

} // namespace BunnyHop
