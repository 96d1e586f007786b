/*
 * Decides which attack a detected movement becomes and when the fighter is told to perform it. The
 * base class listens to the detectors and to the fighter, and hands both kinds of news to the
 * derived controllers. Strict and casual share a queue that lets one attack run at a time, while
 * the basic one passes attacks on at once and keeps a timed record, from which it judges whether a
 * heavier blow is earned. Both ways depend on the fighter's completion notices: without them the
 * queue stands still and the record fills with pending attacks.
 */
#include "games/drills/melee/boxing/BoxingControllers.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/input/Keys.h"
#include "games/drills/melee/hall/PlayerViewController.h"

namespace Game::SlayAttack {

using Boxing::Attack;
using Boxing::AttackDirection;
using Blow = Boxing::AttackType;

// Actions that aren't listed give nothing, which the callers take as a movement to ignore.
static std::optional<Attack> AttackNamedBy(AttackActionType action) {
    switch (action) {
    case AttackActionType::LeftPunch:
        return Attack {Blow::LightPunch, AttackDirection::Left};
    case AttackActionType::RightPunch:
        return Attack {Blow::LightPunch, AttackDirection::Right};
    case AttackActionType::LeftHandUp:
        return Attack {Blow::UpperCut, AttackDirection::Left};
    case AttackActionType::RightHandUp:
        return Attack {Blow::UpperCut, AttackDirection::Right};
    default:
        return {};
    }
}

// Goes through both references at once, so the scene must have set them by then.
void BoxingController::OnCreated() {
    attackDetectorsManager->attackActionObserver.Subscribe(
        *this, [this](AttackActionType action) { AttackActionDidDetected(action); });
    fighter->attackCompleteObserver.Subscribe(
        *this, [this](const auto&, const Attack& attack) { AttackDidCompleted(attack); });
}

// ---- Strict and casual -----------------------------------------------------------------------------

void BoxingStrictController::OnFrame() {
    static constexpr std::pair<Key, AttackActionType> shortcuts[] = {{Key::A, AttackActionType::LeftPunch},
        {Key::L, AttackActionType::RightPunch}, {Key::Q, AttackActionType::LeftHandUp},
        {Key::P, AttackActionType::RightHandUp}};
    if (PlayerViewController& view = *object().Find<PlayerViewController>(); view.active)
        view.UpdateView();
    // Stops at the first key found, so one frame gives one attack at most: if A and L go down
    // together, only A counts.
    for (const auto& [key, action] : shortcuts)
        if (enableInput && WentDown(key)) {
            AttackActionDidDetected(action);
            break;
        }
}

std::optional<Attack> BoxingStrictController::AttackFor(AttackActionType action) {
    return AttackNamedBy(action);
}

// The side is switched before it is used, so the first punch is a right one. It is called only
// when the queue has room, and dropped movements therefore don't disturb the turns.
std::optional<Attack> BoxingCasualController::AttackFor(AttackActionType) {
    lastAttackDirection_ = Boxing::BoxingUtils::Opposite(lastAttackDirection_);
    return Attack {Blow::LightPunch, lastAttackDirection_};
}

// The limit counts waiting attacks, not the running one. With pendingAttacks at 1, the first
// movement starts at once, the second waits and a third is dropped.
void BoxingStrictController::AttackActionDidDetected(AttackActionType action) {
    if (int(queue_.size()) >= pendingAttacks)
        return;
    if (const std::optional<Attack> attack = AttackFor(action))
        queue_.push_back(*attack);
    StartNextAttack();
}

void BoxingStrictController::StartNextAttack() {
    if (performingAttack_ || queue_.empty())
        return;
    // Noted before the fighter is told, so that a completion arriving during the call already
    // finds it.
    performingAttack_ = queue_.front();
    queue_.pop_front();
    fighter->PerformAttack(*performingAttack_);
}

// A notice about some other attack leaves the running one in place, and StartNextAttack then
// returns without doing anything.
void BoxingStrictController::AttackDidCompleted(const Attack& attack) {
    if (performingAttack_ == attack)
        performingAttack_.reset();
    StartNextAttack();
}

// ---- Basic -----------------------------------------------------------------------------------------

void BoxingBasicController::OnFrame() {
    object().Find<PlayerViewController>()->UpdateView();
    // The extra millisecond keeps entries that are exactly as old as the threshold. At 10000 with
    // a threshold of 2000, those completed before 7999 go; pending ones stay however old they are.
    const std::int64_t oldest = Now().unixMilliseconds() - comboTimeThreshold - 1;
    std::erase_if(detectedAttacks_,
        [&](const DetectedAttack& each) { return each.completeTimeMs && *each.completeTimeMs < oldest; });
}

void BoxingBasicController::AttackActionDidDetected(AttackActionType action) {
    const auto pendingCount = std::count_if(detectedAttacks_.begin(), detectedAttacks_.end(),
        [](const DetectedAttack& each) { return !each.completeTimeMs; });
    // Two attacks may be under way together; a movement that comes on top of them is dropped.
    if (pendingCount > 1)
        return;
    // Once a combo is earned, whatever movement comes next releases it. Otherwise the action only
    // has to name an attack: its type and side are not used, so even LeftHandUp gives a light
    // punch.
    if (state == FighterState::Combo && HasEarnedCombo())
        Perform(Rng().Below(2) == 0 ? Blow::UpperCut : Blow::Kick);
    else if (AttackNamedBy(action))
        Perform(Blow::LightPunch);
}

// Looks at the last hitInARow completed attacks, which must all be light. Completed at 1000, 1900
// and 2800 they span 1800 milliseconds and earn the combo; at 1000, 2100 and 3100 they span 2100
// and don't. An uppercut or kick among them breaks the row.
bool BoxingBasicController::HasEarnedCombo() const {
    std::vector<DetectedAttack> latest = detectedAttacks_;
    std::erase_if(latest, [](const DetectedAttack& each) { return !each.completeTimeMs; });
    if (latest.empty() || int(latest.size()) < hitInARow)
        return false;
    // Keeps at least one entry even if hitInARow is zero or less, so front and back below exist.
    latest.erase(latest.begin(), latest.end() - std::max(1, hitInARow));
    const bool areAllLight = std::all_of(latest.begin(), latest.end(),
        [](const DetectedAttack& each) { return each.attack.attackType == Blow::LightPunch; });
    return areAllLight
        && *latest.back().completeTimeMs - *latest.front().completeTimeMs <= comboTimeThreshold;
}

// After a pause long enough to empty the record, the turns begin again on the right.
void BoxingBasicController::Perform(Blow type) {
    const Attack attack =
        detectedAttacks_.empty() ? Attack::Default(type) : detectedAttacks_.back().attack.Next(type);
    detectedAttacks_.push_back({attack, {}});
    fighter->PerformAttack(attack);
}

void BoxingBasicController::AttackDidCompleted(const Attack& attack) {
    const auto pending = std::find_if(detectedAttacks_.begin(), detectedAttacks_.end(),
        [](const DetectedAttack& each) { return !each.completeTimeMs; });
    if (pending == detectedAttacks_.end())
        return;
    // A mismatch is only logged. The entry still gets its time, or it would count as pending for
    // good and use up one of the two places.
    if (pending->attack != attack)
        Log(LogLevel::Line, "Error: Attack type does not match");
    pending->completeTimeMs = Now().unixMilliseconds();
}

} // namespace Game::SlayAttack
