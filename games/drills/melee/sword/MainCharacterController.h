#pragma once

#include "games/drills/melee/detection/AttackDetector.h"
#include "games/drills/melee/hall/CameraManager.h"
#include "games/drills/melee/hall/PlayerViewController.h"
#include "games/drills/melee/sword/CharacterController.h"

class Label;

namespace Game::SlayAttack {

// A line of text on the screen.
class TextStatusBox : public Component {
public:
    Ref<Label> textLabel;

    void SetText(std::string text) const;
};

// The player's paladin. It turns movements and keys into his attacks, keeps the combo, and moves view and
// camera.
class MainCharacterController : public Component {
public:
    // Set by the scene
    Ref<CharacterController> characterController;
    Ref<AttackDetectorsManager> attackDetectorsManager;
    Ref<ShieldActionDetector> shieldActionDetector;
    Ref<CameraManager> cameraManager;
    PlayerViewType playerViewType = PlayerViewType::Rotational; // of the views on the same object
    Ref<TextStatusBox> stateMessage;
    Ref<TextStatusBox> shieldMessage;

    // With a combo, slashes of either hand go through this list, as long as each soon follows a hit.
    bool enableCombo = false;
    std::vector<AttackType> swordComboList;
    std::int64_t comboTimeThresoldInMs = 500;

    void PerformAttack(AttackType attack);
    void SpecialAttackCameraPose() const { cameraManager->selectedType = CameraType::SpecialMove; }

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    void AttackActionDidDetected(AttackActionType action);
    AttackType SwordAttack(AttackType defaultMove) const;
    void AttackDidCompleted();
    void AttackDidHit(AttackType attack);
    void StateDidUpdated(CharacterState state);
    void ImpactDidReceived(const Attackable& attackable) const;
    void ShowStatus(const std::string& shieldText) const;
    PlayerViewController& view() const;

    bool allowPerformingAttack_ = true;
    std::optional<AttackType> lastSuccessfulAttackType_;
    std::int64_t lastSuccessfulAttackTime_ = 0; // in Unix milliseconds
};

} // namespace Game::SlayAttack
