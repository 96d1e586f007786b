/*
 * Runs one mole's life, from its rise until it is killed or its time is up. Contacts pass through
 * HandleContact, which checks helmet and striking hand before it calls Hit, while a mouse click
 * calls Hit directly. Hit takes hit points and calls Kill when none are left; OnFrame calls Expire
 * when the time has run out. Both end in Dismiss, which settles points and hearts once and then
 * has the object destroyed or started again.
 */
#include "games/drills/whackamole/MoleCharacter.h"

#include "engine/core/Time.h"
#include "engine/input/Pointer.h"
#include "engine/motion/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/components/TextRenderer.h"
#include "foundation/common/RandomUtils.h"
#include "foundation/settings/GameDataStore.h"
#include "gameframework/kit/body/CustomLabel.h"
#include "gameframework/kit/body/StrikingHand.h"
#include "gameframework/kit/hud/DynamicHeartsHealthBarController.h"
#include "gameframework/kit/hud/ScoreController.h"

#include <fmt/format.h>

namespace WhackAMole {

constexpr float secondsAfterDismissal = 2;
constexpr int iceFistStrength = 3;

// A switch for developers: that hand hits three times as hard.
static bool IsIceFist(const Collider& collider) {
    const Ref<CustomLabel> label = collider.object().Find<CustomLabel>();
    const GameDataStore& switches = GameDataStore::instance();
    return label
        && ((switches.enableMoleIceFistLeft && label->HasLabel(CustomLabel::Key::LeftHand))
            || (switches.enableMoleIceFistRight && label->HasLabel(CustomLabel::Key::RightHand)));
}

void MoleCharacter::OnCreated() {
    animator_ = object().FindInChildren<Animator>();
    animator_->SetInt("HitPoints", hitPoints);
    collider_ = object().Find<Collider>();
    collider_->triggerEntered.Subscribe(*this, [this](const Ref<Collider>& other) { HandleContact(*other); });
    if (strokeLength > 0)
        collider_->triggerStayed.Subscribe(*this, [this](const Ref<Collider>& other) { HandleStay(*other); });
}

void MoleCharacter::Restart() {
    dismissed_ = false;
    startTime_ = Now().gameSeconds();
    timeout_ =
        RandomUtils::UniformMeanFractionalDelta(expiry, expiryFractionalDelta, RandomUtils::Clip::BelowZero);
    // At speed 1.5 a stay of 3 seconds becomes 2. A speed of 0 leaves it undivided.
    if (speed > 0)
        timeout_ /= speed;
    if (scoreText)
        scoreText->transform().SetAngle(0);
}

void MoleCharacter::OnFrame() {
    // A click skips the checks for helmet and striking hand, but not those in CanBeHit.
    if (WentDown(PointerButton::Left) && collider_->Contains(Camera::Main()->ToWorld(PointerPosition())))
        Hit(1, 1);
    if (expiry <= 0 || dismissed_)
        return;
    timeout_ -= Now().frameSeconds();
    if (timeout_ <= 0)
        Expire();
}

void MoleCharacter::HandleContact(const Collider& other) {
    // Noted even if the blow is refused below, so that HandleStay measures the next stroke from
    // here.
    strokeStarts_[&other] = other.transform().position();
    const bool isProtected = hitPoints >= 2 && !helmetTag.empty() && other.object().tag != helmetTag;
    if (isProtected || !IsStriking(other.object()))
        return;
    const int strength = IsIceFist(other) ? iceFistStrength : 1;
    Hit(strength, strength);
}

// Moles rise under hands that have just hit, or rest. A blow from there is a blow, too.
void MoleCharacter::HandleStay(const Collider& other) {
    const glm::vec2 place = other.transform().position();
    // While the mole cannot be hit, the start follows the hand. Only the way it moves afterwards
    // counts as a stroke, not what it did while the mole was rising.
    if (!CanBeHit())
        strokeStarts_[&other] = place;
    else if (glm::distance(strokeStarts_[&other], place) > strokeLength)
        HandleContact(other);
}

bool MoleCharacter::CanBeHit() const {
    const double now = Now().gameSeconds();
    // startTime_ is empty until Restart has run, so a mole that has not started yet cannot be hit.
    const bool isOut = startTime_ && now - *startTime_ >= hitDelay;
    const bool wasJustHit = lastHitTime_ && now - *lastHitTime_ < hitDebounce;
    return IsEnabled() && !dismissed_ && isOut && !wasJustHit;
}

void MoleCharacter::Hit(int delta, int scoreMultiplier) {
    if (!CanBeHit())
        return;
    lastHitTime_ = Now().gameSeconds();
    // Hearts are charged before hit points are looked at, so an invincible mole still hurts
    // whoever hits it.
    Damage(hitDamage);
    const int before = hitPoints;
    if (hitPoints > 0 && !invincible) {
        // Stops at zero: a blow of strength 3 on 2 hit points leaves 0, not -1.
        hitPoints = std::max(hitPoints - delta, 0);
        Score(scoreMultiplier * hitScore);
        animator_->SetInt("HitPoints", hitPoints);
    }
    LogLine(fmt::format("Hit ({} -> {})", before, hitPoints));
    animator_->SetTrigger("Hit");
    if (hitPoints < 1)
        Kill(scoreMultiplier);
}

void MoleCharacter::Kill(int scoreMultiplier) {
    if (dismissed_)
        return;
    LogLine("Killed");
    // Dismissed before the event is raised, so listeners already find the mole dismissed and its
    // points counted.
    Dismiss(scoreMultiplier * killScore, killDamage);
    onKill.Raise();
}

void MoleCharacter::Expire() {
    if (dismissed_)
        return;
    LogLine("Expired");
    animator_->SetTrigger("Expire");
    Dismiss(expireScore, expireDamage);
}

void MoleCharacter::Dismiss(int score, int damage) {
    if (dismissed_)
        return;
    LogLine("Dismissed");
    // Set before anything is settled. The guards here and in Kill and Expire then let a mole pay
    // out only once, whichever end comes first.
    dismissed_ = true;
    Score(score);
    // The object outlives this by two seconds. With the default times that is enough for the score
    // text, which is cleared after 0.1 + 1.25 = 1.35.
    Damage(damage);
    if (autoRestart)
        CallAfter(secondsAfterDismissal, [this] { ComeAgain(); });
    else
        object().DestroyAfter(secondsAfterDismissal);
}

// Switching it off and on makes its animation begin anew.
void MoleCharacter::ComeAgain() {
    object().SetActive(false);
    object().SetActive(true);
    Restart();
}

void MoleCharacter::Score(int delta) {
    if (delta == 0)
        return;
    if (scoreController)
        scoreController->UpdateScore(delta);
    if (!scoreText)
        return;
    // The text carries its sign, so 3 is shown as +3 and a loss with its minus.
    CallAfter(
        scoreTextDelay, [this, delta] { scoreText->text = fmt::format("<bounce>{:+}</bounce>", delta); });
    CallAfter(scoreTextDelay + scoreTextDuration, [this] { scoreText->text.clear(); });
}

void MoleCharacter::Damage(int delta) const {
    // Damage is positive when it costs hearts, hence the minus.
    if (delta != 0 && dynamicHeartsHealthBar)
        dynamicHeartsHealthBar->UpdateHealth(-delta);
}

void MoleCharacter::LogLine(std::string_view message) const {
    Log(LogLevel::Line, fmt::format("Slot {}: {} ({})", slotIdx, message, object().name));
}

} // namespace WhackAMole
