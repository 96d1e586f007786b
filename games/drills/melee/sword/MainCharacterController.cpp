/*
 * Turns the player's movements and keys into attacks of his paladin, and shows the outcome in
 * camera, view and text. Detected movements and keys meet in PerformAttack, which locks itself
 * once the character accepts an attack. The character reports back by events: the end of an attack
 * opens the lock again, and so does a hit with a move of the combo list. OnCreated subscribes to
 * these events through the references set by the scene, so they must be in place by then.
 */
#include "games/drills/melee/sword/MainCharacterController.h"

#include "engine/core/Time.h"
#include "engine/input/Keys.h"
#include "engine/ui/Label.h"

namespace Game::SlayAttack {

constexpr float secondsUntilCameraReturns = 0.25f;

void TextStatusBox::SetText(std::string text) const { textLabel->SetText(std::move(text)); }

void MainCharacterController::OnCreated() {
    CharacterController& character = *characterController;
    shieldActionDetector->shieldActionObserver.Subscribe(
        *this, [this](ShieldState shield) { characterController->ShieldStateDidUpdate(shield); });
    attackDetectorsManager->attackActionObserver.Subscribe(
        *this, [this](AttackActionType action) { AttackActionDidDetected(action); });
    character.impactObserver.Subscribe(
        *this, [this](const Ref<Attackable>& part, const auto&) { ImpactDidReceived(*part); });
    character.stateObserver.Subscribe(*this, [this](CharacterState state) { StateDidUpdated(state); });
    character.attackCompletedObserver.Subscribe(*this, [this](AttackType) { AttackDidCompleted(); });
    character.attackSuccessObserver.Subscribe(
        *this, [this](const auto&, AttackType attack) { AttackDidHit(attack); });
    // Fills both lines before the first change of state; an empty text is shown as "Shield: nil".
    ShowStatus("");
}

// Looks through the components of this same object on each call, and throws if none has the wanted
// type, so the view must be added beside this component.
PlayerViewController& MainCharacterController::view() const {
    for (const std::unique_ptr<Component>& component : object().components())
        if (auto* found = dynamic_cast<PlayerViewController*>(component.get());
            found && found->type() == playerViewType)
            return *found;
    throw std::logic_error("The main character has no view of that type");
}

void MainCharacterController::OnFrame() {
    static constexpr std::pair<Key, AttackType> shortcuts[] = {{Key::A, AttackType::SlashLeftToRight},
        {Key::B, AttackType::SlashRightToLeft}, {Key::T, AttackType::TwoHandLeftRightMove},
        {Key::K, AttackType::Kicking}, {Key::C, AttackType::SwordCasting}};
    view().UpdateView();
    // The first key in this order wins, so a frame starts one attack at most. Keys go straight to
    // PerformAttack and so get their own move even when a combo is on.
    for (const auto& [key, attack] : shortcuts)
        if (WentDown(key)) {
            PerformAttack(attack);
            break;
        }
}

// ---- Attacks ---------------------------------------------------------------------------------------

void MainCharacterController::AttackActionDidDetected(AttackActionType action) {
    if (action == AttackActionType::LeftHandDown)
        PerformAttack(SwordAttack(AttackType::SlashLeftToRight));
    else if (action == AttackActionType::RightHandDown)
        PerformAttack(SwordAttack(AttackType::SlashRightToLeft));
    else if (action == AttackActionType::TwoHandLeftAndRight)
        PerformAttack(AttackType::TwoHandLeftRightMove);
}

AttackType MainCharacterController::SwordAttack(AttackType defaultMove) const {
    if (!enableCombo || swordComboList.empty())
        return defaultMove;
    const bool isInTime = Now().unixMilliseconds() - lastSuccessfulAttackTime_ <= comboTimeThresoldInMs;
    // With nothing hit yet the optional is empty and equals no entry, so the search ends at end()
    // and the combo starts at the front.
    const auto last = std::find(swordComboList.begin(), swordComboList.end(), lastSuccessfulAttackType_);
    // For a list of two, a timely hit with the first leaves a distance of 2 to the end and gives
    // the second. After the second the distance is 1, and the list starts over, as it does when
    // the time has run out.
    return isInTime && swordComboList.end() - last > 1 ? *(last + 1) : swordComboList.front();
}

// An attack that he refuses will never be completed, so nothing may wait for that.
void MainCharacterController::PerformAttack(AttackType attack) {
    // The lock is tested first, so the character is not even asked while an attack is under way.
    if (!allowPerformingAttack_ || !characterController->PerformAttack(attack))
        return;
    allowPerformingAttack_ = false;
    if (attack == AttackType::TwoHandLeftRightMove) {
        // The view rests while the special camera is on; AttackDidCompleted wakes it again.
        view().active = false;
        SpecialAttackCameraPose();
    }
}

void MainCharacterController::AttackDidCompleted() {
    allowPerformingAttack_ = true;
    view().active = true;
}

// The next move of a combo need not wait for the end of this one.
void MainCharacterController::AttackDidHit(AttackType attack) {
    lastSuccessfulAttackType_ = attack;
    lastSuccessfulAttackTime_ = Now().unixMilliseconds();
    // A hit with a move outside the list, such as a kick, is remembered but leaves the lock closed
    // until that move ends.
    if (std::find(swordComboList.begin(), swordComboList.end(), attack) != swordComboList.end())
        allowPerformingAttack_ = true;
}

// ---- What is shown ---------------------------------------------------------------------------------

void MainCharacterController::StateDidUpdated(CharacterState state) {
    // The camera stays where it is during an attack. Any other state sends it back a quarter of a
    // second later.
    if (state != CharacterState::Attack && cameraManager->selectedType != CameraType::Back)
        CallAfter(secondsUntilCameraReturns, [this] { cameraManager->selectedType = CameraType::Back; });
    ShowStatus(state == CharacterState::ShieldUp ? "ready" : "");
}

void MainCharacterController::ImpactDidReceived(const Attackable& attackable) const {
    // A blow on the shield counts as defended only while the shield is up; the text stays until
    // the next change of state.
    if (characterController->state() == CharacterState::ShieldUp
        && attackable.type == AttackableType::PaladinShield)
        ShowStatus("Defend Succeed");
}

void MainCharacterController::ShowStatus(const std::string& shieldText) const {
    stateMessage->SetText("State: " + SlayAttackUtils::CharacterStateToString(characterController->state()));
    shieldMessage->SetText("Shield: " + (shieldText.empty() ? "nil" : shieldText));
}

} // namespace Game::SlayAttack
