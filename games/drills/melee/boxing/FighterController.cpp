/*
 * Runs a fighter's moves between his animations, his colliders and the keys. An attack is queued,
 * set off as an Animator trigger, and stays the current one until its animation reports completion
 * through AnimationEventListener; then the next in the queue starts. In the other direction, a
 * limb that enters an AttackReceivable is checked against its owner's current attack, and
 * FighterController answers an accepted one with a block or a hit.
 */
#include "games/drills/melee/boxing/FighterController.h"

#include "engine/core/Names.h"
#include "engine/input/Keys.h"
#include "engine/motion/Animator.h"
#include "engine/physics3d/Collider3D.h"

namespace Game::Boxing {

// Text that can't be read as an attack is logged and not passed on. AttackController then hears of
// no completion, so its current attack stays and the queue waits.
void AnimationEventListener::AttackAnimationDidCompleted(std::string_view text) const {
    if (const std::optional<Attack> attack = BoxingUtils::AttackStringSplit(text))
        attackCompletionObserver.Raise(*attack);
    else
        Log(LogLevel::Line, "[AttackAnimationDidCompleted] Error: string = " + std::string(text));
}

void AnimationEventListener::DefenseAnimationDidCompleted(DefenseType type) const {
    Log(LogLevel::Line, "[DefenseAnimationDidCompleted] string = " + std::string(NameOf(type)));
    defenseCompletionObserver.Raise({type});
}

// ---- Attacks ---------------------------------------------------------------------------------------

void AttackController::OnCreated() {
    object().Find<AnimationEventListener>()->attackCompletionObserver.Subscribe(
        *this, [this](const Attack& attack) { AttackDidCompleted(attack); });
}

void AttackController::OnFrame() {
    if (!enableInput)
        return;
    // One key is taken per frame; when several go down together, A comes before U and U before K.
    if (WentDown(Key::A))
        PerformLightPunch();
    else if (WentDown(Key::U))
        PerformUpperCut();
    else if (WentDown(Key::K))
        PerformKick();
}

void AttackController::PerformOnOtherSide(AttackType type) {
    // The turn goes by the last attack queued, not the one playing, so presses during an animation
    // still follow on from one another. Clearing the queue doesn't reset the turn.
    PerformAttack(lastEnqueueAttack_ ? lastEnqueueAttack_->Next(type) : Attack::Default(type));
}

void AttackController::PerformAttack(const Attack& attack) {
    attackQueue_.push_back(attack);
    lastEnqueueAttack_ = attack;
    StartNextAttack();
}

void AttackController::StartNextAttack() {
    // This is called both when an attack is added and when one ends. The check keeps a new attack
    // from cutting off the one that is playing.
    if (curAttack_ || attackQueue_.empty())
        return;
    curAttack_ = attackQueue_.front();
    attackQueue_.pop_front();
    object().Find<Animator>()->SetTrigger(curAttack_->TriggerString());
}

void AttackController::AttackDidCompleted(const Attack& attack) {
    // A completion that doesn't fit the current attack is logged, but handled like any other, so
    // the queue moves on after it.
    if (!curAttack_)
        Log(LogLevel::Line,
            "[AttackDidFinished] Error: attack is null; attack completed = " + attack.ToString());
    else if (curAttack_ != attack)
        Log(LogLevel::Line,
            "[AttackDidFinished] Error: attack does not match; curAttack = " + curAttack_->ToString()
                + "; attack completed = " + attack.ToString());
    else
        Log(LogLevel::Line, "[AttackDidFinished] attack completed = " + curAttack_->ToString());
    // Raised before the reset: subscribers still find the finished attack in GetCurAttack, and one
    // that they add goes to the back of the queue, to be started from there.
    attackCompleteObserver.Raise(attack);
    curAttack_.reset();
    StartNextAttack();
}

// ---- Blocks and hits -------------------------------------------------------------------------------

void DefenseController::OnFrame() {
    if (enableInput && WentDown(Key::D))
        PerformDefense();
}

void DefenseController::PerformDefense(std::optional<Defense> defense) {
    // A given defense also becomes the one from which the next turn is counted. An empty one
    // doesn't mean no block: it takes the next in turn, or the default if there was none before.
    lastDefense_ = defense.value_or(lastDefense_ ? lastDefense_->Next() : Defense::Default());
    object().Find<Animator>()->SetTrigger(lastDefense_->TriggerString());
}

void HitController::OnFrame() {
    if (WentDown(Key::H))
        PerformHit(Hit {Attack::Default(AttackType::LightPunch)});
}

void HitController::PerformHit(const std::optional<Hit>& hit) const {
    if (hit)
        object().Find<Animator>()->SetTrigger(hit->TriggerString());
}

// ---- The fighter -----------------------------------------------------------------------------------

void FighterController::OnCreated() {
    AttackController& attacks = *object().Find<AttackController>();
    // The flags are copied once, here. A later change of the fighter's own enableInput doesn't
    // reach the two controllers.
    attacks.enableInput = enableInput;
    object().Find<DefenseController>()->enableInput = enableInput;
    attacks.attackCompleteObserver.Subscribe(
        *this, [this](const Attack& attack) { attackCompleteObserver.Raise(*this, attack); });
    // The list is read at creation, so the scene has to fill it before that; parts added later
    // aren't heard.
    for (const Ref<AttackReceivable>& part : attackReceivables)
        part->attackReceiveObserver.Subscribe(
            *this, [this](const Attack& attack) { AttackDidReceived(attack); });
}

void FighterController::AttackDidReceived(const Attack& attack) const {
    Log(LogLevel::Line, "[AttackDidReceived] attack = " + attack.ToString());
    if (defenseMode)
        object().Find<DefenseController>()->PerformDefense(Defense::AttackToDefense(attack));
    else
        object().Find<HitController>()->PerformHit(Hit {attack});
}

void AttackReceivable::OnCreated() {
    object().Find<Collider3D>()->triggerEntered.Subscribe(
        *this, std::bind_front(&AttackReceivable::HandleContact, this));
}

void AttackReceivable::HandleContact(const Ref<Collider3D>& other) const {
    const Ref<AttackCastable> limb = other->object().Find<AttackCastable>();
    // Colliders that aren't limbs are ignored, and so are the fighter's own hands and feet.
    if (!limb || limb->owner == owner)
        return;
    // Contact alone is no hit. The limb's owner must have an attack under way, and it must be one
    // made with this very limb, so the idle hand may touch the rival during a punch without
    // effect.
    if (const std::optional<Attack> attack = limb->owner->GetCurAttack();
        attack && attack->attackCastableType() == limb->type) {
        Log(LogLevel::Line, "[Trigger] accepted attack = " + attack->ToString());
        attackReceiveObserver.Raise(*attack);
    }
}

} // namespace Game::Boxing
