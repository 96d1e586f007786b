#pragma once

#include "games/drills/melee/boxing/FighterController.h"
#include "games/drills/melee/detection/AttackDetector.h"

// Three ways from the player's movements to the attacks of a fighter. A scene has one of them, on an object
// with a PlayerViewController.
namespace Game::SlayAttack {

class BoxingController : public Component {
public:
    // Set by the scene
    Ref<AttackDetectorsManager> attackDetectorsManager;
    Ref<Boxing::FighterController> fighter;

protected:
    void OnCreated() override;

    virtual void AttackActionDidDetected(AttackActionType action) = 0;
    virtual void AttackDidCompleted(const Boxing::Attack& attack) = 0;
};

// Each movement names its attack: a punch or an uppercut, on that side. The keys are A, L, Q and P.
class BoxingStrictController : public BoxingController {
public:
    bool enableInput = false;
    int pendingAttacks = 1; // that may wait; any more are dropped

protected:
    void OnFrame() override;
    void AttackActionDidDetected(AttackActionType action) override;
    void AttackDidCompleted(const Boxing::Attack& attack) override;

    virtual std::optional<Boxing::Attack> AttackFor(AttackActionType action);

private:
    void StartNextAttack();

    std::deque<Boxing::Attack> queue_;
    std::optional<Boxing::Attack> performingAttack_;
};

// Any movement is a light punch, right and left by turns.
class BoxingCasualController : public BoxingStrictController {
protected:
    std::optional<Boxing::Attack> AttackFor(AttackActionType action) override;

private:
    Boxing::AttackDirection lastAttackDirection_ = Boxing::AttackDirection::Left;
};

enum class FighterState { Basic, Combo };

// Light punches by turns. With combos, a few of them in a short time earn an uppercut or a kick.
class BoxingBasicController : public BoxingController {
public:
    FighterState state = FighterState::Basic;
    int hitInARow = 3;
    std::int64_t comboTimeThreshold = 2000; // milliseconds

protected:
    void OnFrame() override;
    void AttackActionDidDetected(AttackActionType action) override;
    void AttackDidCompleted(const Boxing::Attack& attack) override;

private:
    struct DetectedAttack {
        Boxing::Attack attack;
        std::optional<std::int64_t> completeTimeMs; // Unix time
    };

    bool HasEarnedCombo() const;
    void Perform(Boxing::AttackType type); // on the other side than the last one

    std::vector<DetectedAttack> detectedAttacks_; // the oldest first; those that are completed come first
};

} // namespace Game::SlayAttack
