#pragma once

#include "engine/async/Event.h"
#include "engine/scene/SceneObject.h"
#include "games/drills/melee/boxing/BoxingMoves.h"

#include <deque>

class Collider3D;

// A fighter is an object with an Animator and the first five of these; the last two are on his colliders.
namespace Game::Boxing {

// What the events of his animations call.
class AnimationEventListener : public Component {
public:
    Event<Attack> attackCompletionObserver;
    Event<Defense> defenseCompletionObserver;

    void AttackAnimationDidCompleted(std::string_view text) const; // "LightPunch Left"
    void DefenseAnimationDidCompleted(DefenseType type) const;
};

// Plays attacks, one after the other. The keys are A, U and K.
class AttackController : public Component {
public:
    Event<Attack> attackCompleteObserver;
    bool enableInput = false;

    void PerformAttack(const Attack& attack);
    void PerformLightPunch() { PerformOnOtherSide(AttackType::LightPunch); }
    void PerformUpperCut() { PerformOnOtherSide(AttackType::UpperCut); }
    void PerformKick() { PerformOnOtherSide(AttackType::Kick); }
    void ClearAttackQueue() { attackQueue_.clear(); }
    const std::optional<Attack>& GetCurAttack() const { return curAttack_; }

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    void PerformOnOtherSide(AttackType type);
    void StartNextAttack();
    void AttackDidCompleted(const Attack& attack);

    std::deque<Attack> attackQueue_;
    std::optional<Attack> curAttack_;
    std::optional<Attack> lastEnqueueAttack_;
};

// The key is D.
class DefenseController : public Component {
public:
    bool enableInput = false;

    void PerformDefense(std::optional<Defense> defense = {}); // without one, the next in turn

protected:
    void OnFrame() override;

private:
    std::optional<Defense> lastDefense_;
};

// The key is H.
class HitController : public Component {
public:
    void PerformHit(const std::optional<Hit>& hit) const;

protected:
    void OnFrame() override;
};

class AttackReceivable;

class FighterController : public Component {
public:
    Event<Ref<FighterController>, Attack> attackCompleteObserver;

    // Set by the scene
    bool enableInput = true;
    bool defenseMode = false; // he blocks what he would be hit by
    std::vector<Ref<AttackReceivable>> attackReceivables;

    void PerformAttack(const Attack& attack) const {
        object().Find<AttackController>()->PerformAttack(attack);
    }
    std::optional<Attack> GetCurAttack() const { return object().Find<AttackController>()->GetCurAttack(); }

protected:
    void OnCreated() override;

private:
    void AttackDidReceived(const Attack& attack) const;
};

// A hand or a foot.
class AttackCastable : public Component {
public:
    AttackCastableType type {};
    Ref<FighterController> owner;
};

// The body or the head. It only feels the limb that another fighter is striking with.
class AttackReceivable : public Component {
public:
    Event<Attack> attackReceiveObserver;

    AttackReceivableType type {};
    Ref<FighterController> owner;

protected:
    void OnCreated() override;

private:
    void HandleContact(const Ref<Collider3D>& other) const;
};

} // namespace Game::Boxing
