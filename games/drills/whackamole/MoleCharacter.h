#pragma once

#include "engine/async/Event.h"
#include "engine/scene/SceneObject.h"

#include <map>

class Animator;
class AudioClip;
class Collider;
class DynamicHeartsHealthBarController;
class ScoreController;
class TextRenderer;

namespace WhackAMole {

// One mole, from when it shows itself until it is knocked down or escapes. Each of these, and every hit, may
// be worth points or cost hearts. It needs a collider and an Animator, which gets the triggers "Hit" and
// "Expire" and the number "HitPoints".
class MoleCharacter : public Component {
public:
    Event<> onKill;

    // Set by the template. Times are in seconds.
    float weight = 1;         // how often it is drawn
    bool invincible = false;  // hits take no hit points
    bool autoRestart = false; // it comes again instead of being destroyed
    float expiry = 3;         // how long it stays, on average; 0 is for ever
    float expiryFractionalDelta = 0.2f;
    int hitPoints = 1;
    float hitDelay = 0.3f;  // at first it cannot be hit
    float hitDebounce = 0;  // nor so soon after a hit
    float strokeLength = 0; // a hand that was inside too early hits by moving so far; 0: only by coming anew
    std::string helmetTag;  // if there is one, only colliders with it take any but the last hit point
    int hitScore = 0;
    int hitDamage = 1;
    int killScore = 1;
    int killDamage = 0;
    int expireScore = 0;
    int expireDamage = 0;
    std::shared_ptr<AudioClip> killSound; // besides that of the hit; may be missing
    Ref<TextRenderer> scoreText;          // may be missing
    float scoreTextDelay = 0.1f;
    float scoreTextDuration = 1.25f;

    // Set by the board; the last two may be missing
    int slotIdx = 0;
    float speed = 1;
    Ref<ScoreController> scoreController;
    Ref<DynamicHeartsHealthBarController> dynamicHeartsHealthBar;

    bool dismissed() const { return dismissed_; }
    float timeout() const { return timeout_; } // seconds until it escapes
    bool IsPunitive() const { return expireDamage > 0 || hitDamage > 0 || killDamage > 0; }

    void Restart();
    void Hit(int delta, int scoreMultiplier);
    void Kill(int scoreMultiplier);
    void Expire();
    void Dismiss(int score, int damage);
    void Score(int delta);
    void Damage(int delta) const;

protected:
    void OnCreated() override;
    void OnStart() override { Restart(); }
    void OnFrame() override;

private:
    void HandleContact(const Collider& other);
    void HandleStay(const Collider& other);
    bool CanBeHit() const;
    void ComeAgain();
    void LogLine(std::string_view message) const;

    Ref<Animator> animator_;
    Ref<Collider> collider_;
    bool dismissed_ = false;
    float timeout_ = 0;
    std::optional<double> startTime_; // in game seconds
    std::optional<double> lastHitTime_;
    std::map<const Collider*, glm::vec2> strokeStarts_; // of those inside
};

} // namespace WhackAMole
